#!/usr/bin/env bash
# Draws the pictures of the piggy bank from its models. Needs cwebp, convert and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
trap 'rm -f "$picture"' EXIT
mkdir -p content/sprites/PiggyBank
# The more gems lie around it, the larger the picture, so that the pig stays the same.
while read -r model name size; do
  build/picture "items/$model" "$picture" --size 1024x1024 --camera icon --turn 22
  convert "$picture" -trim +repage -resize "${size}x$size" -gravity south -background none -extent 400x400 "$picture"
  cwebp -quiet -q 88 -alpha_q 90 "$picture" -o "content/sprites/PiggyBank/$name.webp"
done <<'PICTURES'
PiggyBank Empty 300
PiggyBankSome Some 330
PiggyBankMany Many 350
PiggyBankFull Full 396
PICTURES
