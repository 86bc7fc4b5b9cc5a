#!/usr/bin/env bash
# Draws the pictures of the shop from content/models/shop into content/sprites/Shop. Needs cwebp, convert (imagemagick)
# and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
trap 'rm -f "$picture"' EXIT
mkdir -p content/sprites/Shop
for model in content/models/shop/*.json; do
  name=$(basename "$model" .json)
  case "$name" in
    Premium) look=(--size 1600x1600 --camera icon --turn 0) size=760x430 ;;
    *) look=(--size 1024x1024 --camera icon --turn 30) size=256x230 ;;
  esac
  "${PICTURE:-build/picture}" "shop/$name" "$picture" "${look[@]}"
  convert "$picture" -trim +repage -resize "$size" -background none -gravity south -extent "$size" "$picture"
  cwebp -quiet -q 86 -alpha_q 90 "$picture" -o "content/sprites/Shop/$name.webp"
done

# Rays behind what is shown off.
rays=$(for turn in $(seq 0 30 330); do echo "push graphic-context rotate $turn polygon 0,0 400,-52 400,52 pop graphic-context"; done)
convert -size 512x512 xc:none -fill white -draw "translate 256,256 $rays" "$picture"
cwebp -quiet -q 80 -alpha_q 90 "$picture" -o content/sprites/Shop/Rays.webp
