#!/usr/bin/env bash
# Draws the pictures of all skins from their models, into content/sprites/Skins. Needs cwebp and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
trap 'rm -f "$picture"' EXIT
mkdir -p content/sprites/Skins
for model in content/models/people/skins/PlayerSkin*.json; do
  name=$(basename "$model" .json)
  "${PICTURE:-build/picture}" "people/skins/$name" "$picture" --size 640x640 --camera icon --turn 172
  cwebp -quiet -crop 75 75 490 490 -resize 320 320 -q 88 -alpha_q 90 "$picture" -o "content/sprites/Skins/${name#PlayerSkin}.webp"
done
