#!/usr/bin/env bash
# Draws the pictures of all carried items from their models, into content/sprites/Items. Needs cwebp and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
trap 'rm -f "$picture"' EXIT
mkdir -p content/sprites/Items
for prefab in content/prefabs/StorageItems/*.json; do
  name=$(basename "$prefab" .json)
  build/picture "Items/$name" "$picture" --size 512x512 --camera icon
  cwebp -quiet -resize 160 160 -q 88 -alpha_q 90 "$picture" -o "content/sprites/Items/$name.webp"
done
