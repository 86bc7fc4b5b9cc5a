#!/usr/bin/env bash
# Draws the pictures of all vehicles into content/sprites/Vehicles. Needs cwebp and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
trap 'rm -f "$picture"' EXIT
mkdir -p content/sprites/Vehicles
for model in $(grep -l '"prefab": "Vehicles/Vehicle"' content/prefabs/Vehicles/*.json); do
  name=$(basename "$model" .json)
  build/picture "Vehicles/$name" "$picture" --size 512x512 --camera icon --turn 215
  case "$name" in
    HatHelicopter) crop=(36 36 440 440) ;;
    Baloons | Bicycle | Broom | Jetpack | Monocycle | Pogo | Suitcase | Wings) crop=(76 76 360 360) ;;
    *) crop=(116 106 280 280) ;;
  esac
  cwebp -quiet -crop "${crop[@]}" -resize 180 180 -q 88 -alpha_q 90 "$picture" -o "content/sprites/Vehicles/$name.webp"
done
