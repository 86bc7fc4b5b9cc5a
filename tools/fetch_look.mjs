// Fetches fonts and icons from npm and writes the few that the game uses below content/.
// Run it after changing a list here:  node tools/fetch_look.mjs
import { execFileSync } from 'node:child_process';
import { copyFileSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';

const packages = ['@fontsource/nunito@5.3.1', '@lobehub/fluent-emoji-3d@1.1.0', 'lucide-static@1.94.0', 'sharp@0.34.5'];

const colourIcons = {
  Dollar: '1f4b5', Gem: '1f48e', Token: '1fa99', Ticket: '1f3ab', LotteryTicket: '1f39f-fe0f', Heart: '2764-fe0f',
  Star: '2b50', Water: '1f4a7', Energy: '26a1', Reception: '1f6ce-fe0f', Broom: '1f9f9',
  Shop: '1f6cd-fe0f', Gift: '1f381', Premium: '1f451', PiggyBank: '1f437', BattlePass: '1f511',
  Quests: '1f4cb', Map: '1f5fa-fe0f', Builder: '1f3d7-fe0f', Character: '1f454', Skins: '1f3a9', Calendar: '1f4c5',
  Suitcase: '1f9f3', Mail: '2709-fe0f', CloudSave: '2601-fe0f', NoConnection: '1f4e1', Goal: '1f9ed', Vip: '1f935',
  IncomeBooster: '1f680', Vehicle: '1f6f4', Wheel: '1f3a1', Leaderboard: '1f3c6', Finger: '1f446', Skills: '1f4c8',
  Paper: '1f9fb', Princess: '1f478', Problem: '26a0-fe0f', Chat: '1f4e3', Friends: '1f44d',
  Ribbon: '1f380', Shoe: '1f45f', Smile: '1f604', Muscle: '1f4aa', Magnet: '1f9f2', Bubbles: '1fae7',
  Skates: '1f6fc', MoneyWings: '1f4b8', Sofa: '1f6cb-fe0f', Carpet: '1f9f6',
  EventPoint: '1f31f',
};

// Under a prohibition sign.
const forbiddenIcons = { NoAdverts: '1f4fa' };

const lineIcons = {
  Close: 'x', Plus: 'plus', Check: 'check', Settings: 'settings', Play: 'play', Retry: 'rotate-cw', TurnBack: 'rotate-ccw', Lock: 'lock',
  Clock: 'clock', Sound: 'volume-2', Music: 'music', Vibration: 'vibrate', Support: 'headset', Community: 'users',
  Privacy: 'shield', Information: 'info', Loading: 'loader-circle', Search: 'search',
};
// Drawn here, for particles.
const ownMasks = {
  Sparkle: '<path fill="#fff" d="M12 0C12.7 8 16 11.3 24 12C16 12.7 12.7 16 12 24C11.3 16 8 12.7 0 12C8 11.3 11.3 8 12 0Z"/>',
  Sleep: '<path fill="none" stroke="#fff" stroke-width="4.5" stroke-linecap="round" stroke-linejoin="round" d="M5 4H19L5 20H19"/>',
};
const filledLineIcons = new Set(['Play']);

const root = join(dirname(fileURLToPath(import.meta.url)), '..', 'content');
const work = mkdtempSync(join(tmpdir(), 'look-'));
try {
  execFileSync('npm', ['install', '--no-audit', '--no-fund', '--prefix', work, ...packages], { stdio: 'inherit' });
  const sharp = createRequire(join(work, 'package.json'))('sharp');
  const from = (...path) => join(work, 'node_modules', ...path);
  for (const folder of ['fonts', 'licences', 'sprites/Icons', 'sprites/Lines', 'sprites/Effects']) mkdirSync(join(root, folder), { recursive: true });

  copyFileSync(from('@fontsource', 'nunito', 'LICENSE'), join(root, 'licences/nunito.txt'));
  copyFileSync(from('lucide-static', 'LICENSE'), join(root, 'licences/lucide.txt'));

  for (const alphabet of ['latin', 'latin-ext', 'cyrillic']) {
    for (const weight of [800, 900]) {
      const file = `nunito-${alphabet}-${weight}-normal.woff2`;
      copyFileSync(from('@fontsource', 'nunito', 'files', file), join(root, 'fonts', file));
    }
  }

  for (const [name, code] of Object.entries(colourIcons)) {
    copyFileSync(from('@lobehub', 'fluent-emoji-3d', 'assets', `${code}.webp`), join(root, 'sprites/Icons', `${name}.webp`));
  }
  const sign = await sharp(from('@lobehub', 'fluent-emoji-3d', 'assets', '1f6ab.webp')).resize(156, 156).toBuffer();
  for (const [name, code] of Object.entries(forbiddenIcons)) {
    await sharp(from('@lobehub', 'fluent-emoji-3d', 'assets', `${code}.webp`))
      .composite([{ input: sign, gravity: 'southeast' }])
      .webp({ quality: 90 })
      .toFile(join(root, 'sprites/Icons', `${name}.webp`));
  }
  // Each hotel pays in its own notes: the same picture in another hue.
  for (let hotel = 2; hotel <= 11; ++hotel) {
    await sharp(join(root, 'sprites/Icons/Dollar.webp'))
      .modulate({ hue: 33 * (hotel - 1) })
      .webp({ quality: 90 })
      .toFile(join(root, 'sprites/Icons', `Dollar${hotel}.webp`));
  }

  // White masks, tinted by whoever shows them.
  for (const [name, icon] of Object.entries(lineIcons)) {
    const svg = readFileSync(from('lucide-static', 'icons', `${icon}.svg`), 'utf8')
      .replace(/stroke-width="[^"]*"/, 'stroke-width="3"')
      .replace(/fill="none"/, filledLineIcons.has(name) ? 'fill="#fff"' : 'fill="none"')
      .replaceAll('currentColor', '#fff');
    await sharp(Buffer.from(svg), { density: 72 * (128 / 24) })
      .resize(128, 128)
      .webp({ lossless: true })
      .toFile(join(root, 'sprites/Lines', `${name}.webp`));
  }
  for (const [name, path] of Object.entries(ownMasks)) {
    await sharp(Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 24 24">${path}</svg>`))
      .webp({ lossless: true })
      .toFile(join(root, 'sprites/Effects', `${name}.webp`));
  }
} finally {
  rmSync(work, { recursive: true, force: true });
}
