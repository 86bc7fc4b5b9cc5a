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
  cwebp -quiet -crop 76 66 360 360 -resize 180 180 -q 88 -alpha_q 90 "$picture" -o "content/sprites/Vehicles/$name.webp"
done
