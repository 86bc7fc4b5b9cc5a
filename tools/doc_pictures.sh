#!/usr/bin/env bash
# Takes all pictures of docs/pictures anew, from games that a bot plays for them; this takes some minutes. Look at them
# afterwards: what can be seen at a certain second changes with the game. Needs convert (imagemagick) and a built
# ./build.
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
  play "$hotel" --hotel "$hotel" --minutes 0.5 --every 25
  view=(--at 0,36 --away 3.6)
  [[ $hotel == Hotel_1 ]] && view=(--at 0,27 --away 2.9)  # the smallest hotel
  build/picture "$hotel" "$work/house.png" "${view[@]}" --size 675x900
  beside "$hotel" 900 "$work/$hotel/00025.0s.png" "$work/house.png"
done

play first --person 1 --minutes 5 --every 20
play last --hotel Hotel_11 --full 1 --minutes 1.1 --every 20
play map --full 1 --stay 0.5 --minutes 2 --every 5 --remote '{"IsBuilderOn": 0}'
play stations --full 1 --stay 0.5 --minutes 2
beside game 866 "$work"/{first/00020.0s,first/SeveralOptionsPopup,last/00060.0s}.png
beside map 1266 "$work"/map/{HotelStatsPopup,00075.0s}.png
beside builder 1266 "$work"/stations/{HotelStatsPopup,UpgradeStationPopup}.png

cp -r tests/app/saves/hours "$work/hours"  # the chain isn't offered in the first minutes
build/visit --only EndlessOfferPopup --save "$work/hours" --album "$work/album" >/dev/null 2>&1
beside gifts 909 "$work/album/phone/EndlessOfferPopup.png"
