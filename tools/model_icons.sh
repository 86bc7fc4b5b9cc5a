#!/usr/bin/env bash
# Draws icons from models: some of content/sprites/Icons, every hotel as it stands on the map, and the bed of each room design, as the choice of a new look
# shows it. Beds that only one hotel has go to its own folder. Needs cwebp and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
placed=content/prefabs/Rooms/Pictured.json  # a design that belongs to a hotel is placed with its name
trap 'rm -f "$picture" "$placed"' EXIT

draw() {  # prefab or model, file, options of the picture; `width=600` before it for a larger one
  build/picture "$1" "$picture" --size "$((2 * ${width:-256}))x$((2 * ${width:-256}))" --camera icon "${@:3}"
  mkdir -p "$(dirname "$2")"
  cwebp -quiet -resize "${width:-256}" "${width:-256}" -q 86 -alpha_q 90 "$picture" -o "$2"
}

draw signs/Doorway content/sprites/Icons/Zone.webp
draw Rooms/ArchBed content/sprites/Icons/Room.webp --only Bed
width=600 draw Map/Hotel_Halloween content/sprites/Popups/Manor.webp
for island in content/prefabs/Map/Hotel_*.json; do
  hotel=$(basename "$island" .json)
  draw "Map/$hotel" "content/sprites/Hotels/$hotel.webp"
done

beds=(--only Bed,Riches)
for design in ArchBed ShellBed VelvetBed CloudBed BoatBed GardenBed; do
  draw "Rooms/$design" "content/sprites/Beds/$design.webp" "${beds[@]}"
done
for folder in content/hotels/*/; do
  hotel=$(basename "$folder")
  [ -f "${folder}models/Bed.json" ] || continue
  for design in Own OwnRose OwnLilac Grand GrandRose GrandLilac; do
    plant=
    [[ $design == Grand* ]] && plant=', "change": {"Riches/Plant": {"active": false}}'  # it stands before the bed
    echo "{\"prefab\": \"Rooms/$design\", \"with\": {\"hotel\": \"$hotel\"}$plant}" > "$placed"
    draw Rooms/Pictured "${folder}sprites/Beds/$design.webp" "${beds[@]}"
  done
done
