#!/usr/bin/env bash
# Draws the boxes with tools of the live events, and what their offers hold, into content/sprites/Events. Needs cwebp,
# convert (imagemagick) and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
placed=content/prefabs/Events/Pictured.json
trap 'rm -f "$picture" "$placed"' EXIT

draw() {  # prefab or model, name of the picture, its size, how it is turned
  "${PICTURE:-build/picture}" "$1" "$picture" --camera icon --size 1200x1200 --turn "$4"
  convert "$picture" -trim +repage -resize "$3" -background none -gravity south -extent "$3" "$picture"
  cwebp -quiet -q 86 -alpha_q 90 "$picture" -o "content/sprites/Events/$2.webp"
}

for event in Beetle/BubbleSpray Bat/BatNet Turkey/SeedBag Elf/Lollipop Lovebird/Perfume; do
  creature=${event%/*} tool=${event#*/}
  draw "events/${creature}Box" "${creature}Box" 400x400 25
  [[ $creature == Lovebird ]] && continue  # nothing is sold in the days of the heart
  for size in 1 2 3; do
    echo "{\"prefab\": \"Events/Kit$size\", \"with\": {\"tool\": \"events/$tool\", \"box\": \"events/${creature}Box\"}}" > "$placed"
    draw Events/Pictured "${creature}Kit$size" 600x370 30
  done
done
