#!/usr/bin/env bash
# Draws the pictures of the shop, mostly from content/models/shop, into content/sprites/Shop. Needs cwebp, convert
# (imagemagick) and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
trap 'rm -f "$picture"' EXIT
mkdir -p content/sprites/Shop

draw() {  # prefab or model, name of the picture, its size, options of the picture
  "${PICTURE:-build/picture}" "$1" "$picture" --camera icon "${@:4}"
  convert "$picture" -trim +repage -resize "$3" -background none -gravity south -extent "$3" "$picture"
  cwebp -quiet -q 86 -alpha_q 90 "$picture" -o "content/sprites/Shop/$2.webp"
}

for name in Gems{1..6} Tokens{1..3} Kit{1..3}; do draw "shop/$name" "$name" 256x230 --size 1024x1024 --turn 30; done
for name in Bag Case Stash; do draw "gifts/Money$name" "Money$name" 400x330 --size 1024x1024 --turn 25; done
draw Shop/PremiumPicture Premium 760x430 --size 1600x1600 --turn 0

# Rays behind what is shown off.
rays=$(for turn in $(seq 0 30 330); do echo "push graphic-context rotate $turn polygon 0,0 400,-52 400,52 pop graphic-context"; done)
convert -size 512x512 xc:none -fill white -draw "translate 256,256 $rays" "$picture"
cwebp -quiet -q 80 -alpha_q 90 "$picture" -o content/sprites/Shop/Rays.webp
