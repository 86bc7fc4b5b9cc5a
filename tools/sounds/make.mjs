#!/usr/bin/env node
// Makes everything in content/sounds. Needs `oggenc` (Debian package vorbis-tools).
// usage: make.mjs [name ...]

import { spawnSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { effects } from './effects.mjs';
import { music } from './music.mjs';
import { toWave } from './synth.mjs';

const folder = fileURLToPath(new URL('../../content/sounds/', import.meta.url));
mkdirSync(folder, { recursive: true });

function write(name, tracks, quality) {
  const file = `${folder}${name}.ogg`;
  const done = spawnSync('oggenc', ['--quiet', '--serial', '1', '-q', quality, '-o', file, '-'], { input: toWave(tracks) });
  if (done.error || done.status !== 0) throw new Error(`oggenc can't write ${file}: ${done.error ?? done.stderr}`);
}

const wanted = process.argv.slice(2);
const isWanted = ([name]) => wanted.length === 0 || wanted.includes(name);
for (const [name, track] of Object.entries(effects).filter(isWanted)) write(name, [track.finish()], '2');
for (const [name, tracks] of Object.entries(music).filter(isWanted)) write(name, tracks, '0');
