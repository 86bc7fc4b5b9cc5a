// The loops behind the game: a music box, a plucked bass and soft chords. Quiet, with air between the phrases.

import { Track } from './synth.mjs';

const CHORDS = {
  C: 'C3 E4 G4 B4', Am: 'A2 E4 G4 C5', Dm: 'D3 F4 A4 C5', G: 'G2 F4 A4 B4', F: 'F2 E4 A4 C5', Em: 'E3 D4 G4 B4',
  Fm: 'F2 Eb4 Ab4 C5', E: 'E2 D4 G#4 B4', Bb: 'Bb2 D4 F4 A4', C7: 'C3 E4 G4 Bb4', A: 'A2 E4 G4 C#5',
};

/** Plays bars of four beats: chord names, and a melody of notes with their length in beats ("-" is silence). */
function play({ beatsPerMinute, chords, melody, lead, isLively }) {
  const beat = 60 / beatsPerMinute;
  const bars = chords.split(/\s+/);
  const length = bars.length * 4 * beat;
  const [left, right] = [0, 1].map(() => new Track(length, { isLoop: true }));
  const both = (balance, add) => {
    add(left, 1 - balance);
    add(right, balance);
  };

  bars.forEach((name, bar) => {
    const [bass, ...upper] = CHORDS[name].split(' ');
    const start = bar * 4 * beat;
    both(0.5, (track, volume) => {
      track.string(start, bass, volume * 0.9, 1.6).string(start + 2.5 * beat, bass, volume * 0.5, 1.1);
      upper.forEach((note) => track.pad(start - 0.3 + (start < 0.3 ? length : 0), 4 * beat + 0.6, note, volume * 0.16));
    });
    upper.forEach((note, i) => {
      both(0.35 + 0.15 * i, (track, volume) => {
        track.string(start + (1 + i * 0.5) * beat, note, volume * 0.2, 0.7);
        if (isLively) track.wood(start + (3 + i * 0.25) * beat, note, volume * 0.22);
      });
    });
  });

  let time = 0;
  for (const part of melody.trim().split(/\s+/)) {
    const [note, beats] = part.split(':');
    if (note !== '-') both(0.58, (track, volume) => track[lead](time, note, volume * 0.55, 1.5));
    time += Number(beats) * beat;
  }
  if (Math.abs(time - length) > 0.01) throw new Error(`the melody lasts ${time / beat} beats, the chords ${length / beat}`);
  left.room(0.3, 1.1).finish();
  right.room(0.3, 1.17).finish();
  return [left, right];
}

const MORNING = `
  E5:1 G5:1 B5:1.5 A5:0.5  G5:2 -:2           F5:1 A5:1 C6:1.5 B5:0.5  A5:2 -:2
  G5:1 E5:1 D5:1 E5:1      C5:2 -:2           A4:1 C5:1 E5:1 D5:1      D5:2 -:2`;
const WINDOW = `
  -:1 C6:1 A5:1 F5:1       B5:1.5 G5:0.5 E5:2  -:1 A5:1 F5:1 D5:1      G5:1.5 E5:0.5 C5:2
  -:1 C6:1 A5:1 F5:1       G5:1 B5:1 D6:2      C6:1 A5:1 F5:1 E5:1     D5:2 -:2`;
const EVENING = `
  E5:1 G5:1 B5:1.5 A5:0.5  G5:2 -:2           F5:1 A5:1 C6:1 D6:1      B5:2 -:2
  E6:1 D6:1 C6:1 G5:1      A5:2 -:2           F5:1 E5:1 D5:1 G5:1      C5:3 -:1`;
const REST = '-:4 G5:1 -:3  -:4 A5:1 -:3  -:4 E5:1 -:3  -:4 D5:1 -:3';

const BAMBOO = `
  E5:1 A5:0.5 G5:0.5 A5:1 -:1          C6:1 A5:0.5 G5:0.5 F5:1 -:1          E5:1 G5:0.5 A5:0.5 G5:1 E5:1   D5:2.5 -:1.5
  E5:1 A5:0.5 G5:0.5 A5:1 C6:1         D6:1 C6:0.5 A5:0.5 F5:1 A5:1         G5:1.5 D5:0.5 E5:1 D5:1        C5:2 -:2`;
const POND = `
  -:1 C6:1 A5:0.5 C6:0.5 F5:1          -:1 G5:1 E5:0.5 G5:0.5 C5:1          -:1 A5:1 F5:0.5 A5:0.5 D5:1    E5:2 -:2
  A5:0.5 C6:0.5 -:1 A5:0.5 F5:0.5 -:1  G5:0.5 B5:0.5 -:1 G5:0.5 E5:0.5 -:1  F5:1 A5:1 D6:1.5 C6:0.5        B5:2 -:2`;

const TERRACE = `
  A5:1.5 C6:0.5 F5:2   A5:1.5 G5:0.5 D5:2   F5:1 G5:0.5 A5:0.5 D6:1 C6:1   G5:3 -:1
  A5:1.5 C6:0.5 F6:2   E6:1 C6:1 A5:2       D6:1 C6:0.5 A5:0.5 G5:1 A5:1   F5:3 -:1`;
const SUNSET = `
  -:1 D5:1 F5:1 A5:1   C6:1.5 A5:0.5 E5:2   -:1 D5:1 F5:1 Bb5:1            A5:2 C5:2
  D5:1 E5:1 F5:1 A5:1  D6:1.5 C6:0.5 Bb5:2  A5:1 G5:1 F5:1 C5:1            G5:3 -:1`;

export const music = {
  bg_music: play({
    beatsPerMinute: 88,
    chords: 'C Am Dm G C Am F G  F Em Dm C F Em Dm G  C Am Dm G C Am F C  F C F C Am Em Dm G',
    melody: MORNING + WINDOW + EVENING + REST,
    lead: 'bell',
  }),
  bg_music_halloween: play({
    beatsPerMinute: 76,
    chords: 'Am Dm E Am F Dm E E  Am Fm C E Am Dm E Am',
    melody: `A4:1 C5:1 E5:1 D#5:1     F5:2 D5:2       E5:1 G#4:1 B4:2     A4:2 -:2
             C5:1 A4:1 F5:1.5 E5:0.5  D5:2 -:2        B4:1 D5:1 G#5:2     E5:2 -:2
             A5:1 -:1 E5:1 -:1        Ab5:1 -:1 F5:2  G5:1 E5:1 C5:2      B4:2 -:2
             A4:1 C5:1 E5:1 A5:1      F5:2 D5:2       E5:1 D5:1 B4:1 G#4:1 A4:2 -:2`,
    lead: 'wood',
  }),
  bg_music_bamboo: play({
    beatsPerMinute: 100,
    chords: 'Am F C G Am F G C  F C Dm Am F Em Dm G  Am F C G Am F G C  Am F Am F C Em Dm G',
    melody: BAMBOO + POND + BAMBOO + ' -:4 C6:1 A5:1 -:2  -:4 C6:1 F5:1 -:2  -:4 B5:1 G5:1 -:2  -:4 D5:1 -:3',
    lead: 'wood',
    isLively: true,
  }),
  bg_music_terrace: play({
    beatsPerMinute: 88,
    chords: 'F Dm Bb C7 F Am Bb F  Dm Am Bb F Dm Bb F C7  F Dm Bb C7 F Am Bb F  Dm F Dm F Bb F Bb C7',
    melody: TERRACE + SUNSET + TERRACE + ' -:4 A5:1 -:3  -:4 C6:1 -:3  -:4 A5:1 -:3  -:4 G5:1 -:3',
    lead: 'string',
  }),
  lottery_music: play({
    beatsPerMinute: 126,
    chords: 'C C F G C A Dm G  F C Dm G C F G C',
    melody: `G5:0.5 E5:0.5 C5:1 E5:1 G5:1    C6:1.5 B5:0.5 A5:1 G5:1  A5:1 F5:1 C6:1 A5:1   G5:2 -:2
             G5:0.5 E5:0.5 C5:1 E5:1 G5:1    C#6:1 A5:1 E5:2          F5:1 A5:1 D6:1 C6:1   B5:2 -:2
             A5:1 C6:1 F5:1 A5:1             G5:1 C6:1 E5:2           F5:1 E5:1 D5:1 F5:1   G5:1 B5:1 D6:2
             C6:1 G5:1 E5:1 G5:1             A5:1 F5:1 C6:2           B5:1 A5:1 G5:1 B5:1   C6:2 -:2`,
    lead: 'bell',
    isLively: true,
  }),
};
