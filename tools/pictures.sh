#!/usr/bin/env bash
# Draws pictures for the interface from the models of the game: all of them, or only some kinds, such as
#   tools/pictures.sh skins vehicles
# To be run when a model has changed, or a new one needs its picture. Needs cwebp, convert (imagemagick) and a built
# ./build. The two steps of the cleaner on the loading bar are the only ones drawn by hand.
set -euo pipefail
cd "$(dirname "$0")/.."
kinds=(items beds skins vehicles stations hotels events shop piggy popups film)
picture=$(mktemp --suffix=.png)
placed=content/prefabs/Pictured.json  # what is only put together for its picture
trap 'rm -f "$picture" "$placed"' EXIT

draw() {  # prefab or model, width and height of the picture, its options
  build/picture "$1" "$picture" --camera icon --size "$2x$2" "${@:3}"
}
trim() {  # largest size of what was drawn, size of the whole picture, and where in it the drawing stands
  convert "$picture" -trim +repage -resize "$1" -background none -gravity "${3:-south}" -extent "${2:-$1}" "$picture"
}
save() {  # key of the sprite, options of cwebp
  local file="content/sprites/$1.webp"
  [[ $1 != Hotel_* ]] || file="content/hotels/${1%%/*}/sprites/${1#*/}.webp"
  mkdir -p "$(dirname "$file")"
  cwebp -quiet -q 88 -alpha_q 90 "${@:2}" "$picture" -o "$file"
}
place() {  # prefab, its parameters: to be drawn as "Pictured"
  echo "{\"prefab\": \"$1\", \"with\": {$2}}" >"$placed"
}
names() {  # files
  basename -a -s .json "$@"
}

items() {
  for name in $(names content/prefabs/StorageItems/*); do
    draw "Items/$name" 512
    save "Items/$name" -resize 160 160
  done
}

# The bed of each room design, for the choice of a new look. Some hotels have beds of their own.
beds() {
  for design in ArchBed ShellBed VelvetBed CloudBed BoatBed GardenBed; do
    draw "Rooms/$design" 512 --only Bed
    save "Beds/$design" -resize 256 256
  done
  for hotel in $(cd content/hotels && dirname -- */models/Bed.json | cut -d / -f 1); do
    for design in Own OwnRose OwnLilac Grand GrandRose GrandLilac; do
      place "Rooms/$design" "\"hotel\": \"$hotel\""
      draw Pictured 512 --only Bed
      save "$hotel/Beds/$design" -resize 256 256
    done
  done
}

skins() {
  for name in $(names content/models/people/skins/PlayerSkin*); do
    draw "people/skins/$name" 640 --turn 172
    save "Skins/${name#PlayerSkin}" -crop 75 75 490 490 -resize 320 320
  done
}

vehicles() {
  for name in $(grep -l '"prefab": "Vehicles/Vehicle"' content/prefabs/Vehicles/* | xargs basename -a -s .json); do
    local crop=(116 106 280 280)
    case $name in
      HatHelicopter) crop=(36 36 440 440) ;;
      Baloons | Bicycle | Broom | Jetpack | Monocycle | Pogo | Suitcase | Wings) crop=(76 76 360 360) ;;
    esac
    draw "Vehicles/$name" 512 --turn 215
    save "Vehicles/$name" -crop "${crop[@]}" -resize 180 180
  done
}

stations() {
  for name in $(names content/models/builder/{Pump,Tower,Reservoir,Dynamo,Windmill,Solar}[123].json); do
    draw "builder/$name" 512 --turn 10
    save "Stations/$name" -resize 256 256
  done
}

hotels() {  # as they stand on the map
  for name in $(names content/prefabs/Map/Hotel_*); do
    draw "Map/$name" 512
    save "Hotels/$name" -resize 256 256
  done
}

# What live events look like: the creature and its turn, its tool and the turn of that, and an emblem, with the place of
# the creature on it and the colours of disc, rim and edge.
events() {
  event Beetle 180 BubbleSpray 180 Bug 176x+0+0 '#B5E08F-#5DA832' '#FFF5D0' '#3F7F22'
  event Bat 190 BatNet 145 Bat 196x+0+0 '#9C70E0-#5A2F9A' '#FFB66D' '#54308F'
  event Turkey 178 SeedBag 180 Turkey 166x+0+0 '#FFE9B5-#FFC45C' '#FFE8BF' '#9A4A10'
  event Elf 203 Lollipop 180 Elf 146x+0+82 '#9CC4F2-#4A84D2' '#FFFFFF' '#2B5A9C'
  event Lovebird 188 Perfume 20 Heart 196x+0+0 '#F7B9D9-#DE6FAE' '#FFE3F0' '#A82C70'
  for model in Opening Rosette; do
    draw "events/$model" 512 --turn 200
    trim 240x240 256x256 center
    save "Events/$model"
  done
}
event() {
  draw "events/$1" 800 --turn "$2"
  trim 500x500 512x512 center
  save "Events/$1Large"
  convert -size 256x256 xc:none -tile "radial-gradient:$7" -draw 'circle 128,130 128,31' \
    \( "$picture" -trim +repage \) -gravity center -geometry "$6" -compose atop -composite \
    \( -size 256x256 xc:none -fill "$9" -draw 'circle 128,138 128,23' -fill "$8" -draw 'circle 128,130 128,15' \) \
    -geometry +0+0 -compose dst-over -composite "$picture"
  save "Events/$5"

  draw "events/$3" 512 --turn "$4"
  trim 250x250 256x256
  save "Events/$3"
  draw "events/$1Box" 1200 --turn 25
  trim 400x400
  save "Events/$1Box"
  [[ $1 == Lovebird ]] && return  # nothing is sold in the days of the heart
  for size in 1 2 3; do
    place "Events/Kit$size" "\"tool\": \"events/$3\", \"box\": \"events/$1Box\""
    draw Pictured 1200 --turn 30
    trim 600x370
    save "Events/$1Kit$size"
  done
}

shop() {
  for name in Gems{1..6} Tokens{1..3} Kit{1..3}; do
    draw "shop/$name" 1024 --turn 30
    trim 256x230
    save "Shop/$name"
  done
  for name in Bag Case Stash; do
    draw "gifts/Money$name" 1024 --turn 25
    trim 400x330
    save "Shop/Money$name"
  done
  draw Shop/PremiumPicture 1600
  trim 760x430
  save Shop/Premium
  # Rays behind what is shown off.
  local rays=
  for turn in {0..330..30}; do
    rays+="push graphic-context rotate $turn polygon 0,0 400,-52 400,52 pop graphic-context "
  done
  convert -size 512x512 xc:none -fill white -draw "translate 256,256 $rays" "$picture"
  save Shop/Rays
}

# The more gems lie around the pig, the larger the picture, so that it stays the same.
piggy() {
  while read -r name model size; do
    draw "items/$model" 1024 --turn 22
    trim "${size}x$size" 400x400
    save "PiggyBank/$name"
  done <<'PICTURES'
Empty PiggyBank 300
Some PiggyBankSome 330
Many PiggyBankMany 350
Full PiggyBankFull 396
PICTURES
}

popups() {
  draw people/Vip 800 --turn 180
  trim 420x420
  save Popups/Vip
  draw Map/Hotel_Halloween 512
  save Popups/Manor -resize 256 256
  draw signs/Doorway 512
  save Icons/Zone -resize 256 256
  draw Rooms/ArchBed 512 --only Bed
  save Icons/Room -resize 256 256
}

# The pictures on the screen of the cinema, as wide as that.
film() {
  for scene in Film:Vehicles/UFO Pause:Lines/Play; do
    convert "content/sprites/${scene#*:}.webp" -background none -gravity center -extent 812x216 "$picture"
    save "Hotel_6/${scene%:*}"
  done
}

(($#)) || set -- "${kinds[@]}"
for kind; do
  [[ " ${kinds[*]} " == *" $kind "* ]] || { echo "Usage: tools/pictures.sh [${kinds[*]}]" >&2; exit 1; }
  "$kind"
done
