#!/usr/bin/env bash
# Takes all pictures of docs/pictures anew, from games that are played for them. Needs convert (imagemagick) and a built
# ./build; takes some minutes.
set -euo pipefail
cd "$(dirname "$0")/.."
export SDL_AUDIODRIVER=dummy
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT

beside() {  # name, height, pictures
  convert "${@:3}" -resize "x$2" +append -quality 88 "docs/pictures/$1.jpg"
}
play() {  # folder for its pictures, options of the game
  build/hotel_sim --shots "$work/$1" --save "$work/$1/save" "${@:2}" >/dev/null
}

for folder in content/hotels/*/; do
  hotel=$(basename "$folder")
  play "$hotel" --hotel "$hotel" --minutes 1 --every 25
  build/picture "$hotel" "$work/house.png" --at 0,36 --away 3.6 --size 675x900
  beside "$hotel" 900 "$work/$hotel/00025.0s.png" "$work/house.png"
done

play first --person 1 --minutes 30 --every 20
beside game 866 "$work"/first/{00020.0s,SeveralOptionsPopup,01600.0s}.png
beside builder 1266 "$work"/first/{BuilderTutorialPopup,UpgradeStationPopup}.png

# The map is what lies above the hotels where there are no stations.
cp -r content "$work/content"
sed -i 's/"IsBuilderOn": 1/"IsBuilderOn": 0/' "$work/content/remote/remote.json"
visit=$PWD/build/visit
(cd "$work" && "$visit" --save first/save --album album --size 585x1266 >/dev/null 2>&1)
beside map 1266 "$work"/album/"the world above Hotel_"{1,2}.png
beside gifts 909 "$work/album/EndlessOfferPopup.png"
