#!/usr/bin/env bash
# Draws the bed of each room design, as the choice of a new look shows it: those of the Harbour Inn into
# content/sprites/Beds, those of a later hotel into its own folder. Needs cwebp and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
placed=content/prefabs/Rooms/Pictured.json  # a design that belongs to a hotel is placed with its name
trap 'rm -f "$picture" "$placed"' EXIT

draw() {  # prefab, file
  build/picture "$1" "$picture" --size 512x512 --camera icon --only Bed,Riches
  mkdir -p "$(dirname "$2")"
  cwebp -quiet -resize 256 256 -q 86 -alpha_q 90 "$picture" -o "$2"
}

for design in ArchBed ShellBed VelvetBed CloudBed BoatBed GardenBed; do
  draw "Rooms/$design" "content/sprites/Beds/$design.webp"
done
for folder in content/hotels/*/; do
  hotel=$(basename "$folder")
  [ -f "${folder}models/Bed.json" ] || continue
  for design in Own OwnRose OwnLilac Grand GrandRose GrandLilac; do
    echo "{\"prefab\": \"Rooms/$design\", \"with\": {\"hotel\": \"$hotel\"}}" > "$placed"
    draw Rooms/Pictured "${folder}sprites/Beds/$design.webp"
  done
done
