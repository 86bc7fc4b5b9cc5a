#!/usr/bin/env bash
# Draws the pictures of all supply stations at each level into content/sprites/Stations. Needs cwebp and a built ./build.
set -euo pipefail
cd "$(dirname "$0")/.."
picture=$(mktemp --suffix=.png)
trap 'rm -f "$picture"' EXIT
mkdir -p content/sprites/Stations
for model in content/models/builder/{Pump,Tower,Reservoir,Dynamo,Windmill,Solar}[123].json; do
  name=$(basename "$model" .json)
  build/picture "builder/$name" "$picture" --size 512x512 --camera icon --turn 10
  cwebp -quiet -resize 256 256 -q 86 -alpha_q 90 "$picture" -o "content/sprites/Stations/$name.webp"
done
