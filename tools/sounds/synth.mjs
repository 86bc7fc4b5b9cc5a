// A small synthesiser: every sound is a track to which notes and noises are added.

export const RATE = 44100;

const TONES = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };

/** The frequency of a note such as "C5", "F#4" or "Bb3". */
export function pitch(note) {
  const [, tone, sign, octave] = /^([A-G])([#b]?)(\d)$/.exec(note);
  const steps = TONES[tone] + (sign === '#' ? 1 : sign === 'b' ? -1 : 0) + 12 * (Number(octave) + 1);
  return 440 * 2 ** ((steps - 69) / 12);
}

/** Random numbers that are the same in every run. */
export function makeRandom(seed) {
  let state = seed;
  return () => {
    state = (state * 1664525 + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

export class Track {
  /** What rings over the end of a loop is heard at its beginning. */
  constructor(seconds, { isLoop = false } = {}) {
    this.samples = new Float32Array(Math.round(seconds * RATE));
    this.isLoop = isLoop;
    this.random = makeRandom(7);
  }

  add(start, seconds, volume, sampleAt) {
    const first = Math.round(start * RATE);
    const count = Math.round(seconds * RATE);
    for (let i = 0; i < count; i++) {
      const place = first + i;
      if (place >= this.samples.length && !this.isLoop) return this;
      this.samples[place % this.samples.length] += volume * sampleAt(i / RATE, i / count);
    }
    return this;
  }

  /** Partials: [factor of the frequency, volume, seconds to fall to a third]. */
  ring(start, frequency, volume, partials) {
    for (const [factor, share, decay] of partials) {
      const speed = 2 * Math.PI * frequency * factor;
      if (frequency * factor > 14000) continue;
      const attack = Math.max(0.002, 0.5 / frequency);
      this.add(start, decay * 6, volume * share, (t) => Math.min(t / attack, 1) * Math.exp(-t / decay) * Math.sin(speed * t));
    }
    return this;
  }

  /** The comb of a music box. */
  bell(start, note, volume = 1, length = 1) {
    return this.ring(start, pitch(note), volume, [[1, 1, 0.32 * length], [2, 0.25, 0.2 * length], [5.4, 0.1, 0.05], [8.9, 0.04, 0.02]]);
  }

  /** A bar of wood. */
  wood(start, note, volume = 1, length = 1) {
    return this.ring(start, pitch(note), volume, [[1, 1, 0.1 * length], [3.93, 0.22, 0.035], [9.5, 0.06, 0.012]]);
  }

  /** A plucked string. */
  string(start, note, volume = 1, length = 1) {
    return this.ring(start, pitch(note), volume, [[1, 1, 0.35 * length], [2, 0.45, 0.22 * length], [3, 0.2, 0.12 * length], [4, 0.08, 0.07]]);
  }

  /** A soft held note. */
  pad(start, seconds, note, volume = 1) {
    const speed = 2 * Math.PI * pitch(note);
    return this.add(start, seconds, volume, (t, share) => {
      const shape = Math.sin(Math.PI * Math.min(share, 1)) ** 0.7;
      return shape * (Math.sin(speed * t) + 0.5 * Math.sin(speed * 1.003 * t) + 0.15 * Math.sin(speed * 2 * t)) / 1.6;
    });
  }

  /** A tone that slides, with a soft beginning and end. */
  slide(start, seconds, from, to, volume = 1, wobble = 0) {
    let phase = 0;
    return this.add(start, seconds, volume, (t, share) => {
      const bend = 1 + wobble * Math.sin(2 * Math.PI * 7 * t);
      phase += (2 * Math.PI * from * (to / from) ** share * bend) / RATE;
      return Math.sin(Math.PI * share) ** 0.6 * (Math.sin(phase) + 0.2 * Math.sin(2 * phase));
    });
  }

  /** Air: noise around a frequency that may move, in the shape of a hill with its top at `peak`. */
  air(start, seconds, from, to, volume = 1, { width = 0.6, peak = 0.3, shape } = {}) {
    let low = 0;
    let band = 0;
    return this.add(start, seconds, volume, (t, share) => {
      const frequency = from * (to / from) ** share;
      const f = 2 * Math.sin((Math.PI * Math.min(frequency, RATE / 7)) / RATE);
      low += f * band;
      band += f * (this.random() * 2 - 1 - low - width * band);
      const hill = share < peak ? share / peak : (1 - share) / (1 - peak);
      return band * (shape ? shape(t, share) : hill ** 1.5);
    });
  }

  /** A dull knock. */
  thud(start, frequency, volume = 1, decay = 0.05) {
    let phase = 0;
    return this.add(start, decay * 6, volume, (t) => {
      phase += (2 * Math.PI * frequency * (1 + 1.5 * Math.exp(-t / 0.012))) / RATE;
      return Math.min(t / 0.001, 1) * Math.exp(-t / decay) * Math.sin(phase);
    });
  }

  /** Notes one after the other with one instrument. */
  run(instrument, notes, gap, volume = 1, length = 1) {
    notes.split(' ').forEach((note, i) => note !== '-' && this[instrument](i * gap, note, volume, length));
    return this;
  }

  /** A small room around it. */
  room(share = 0.15, size = 1) {
    const wet = new Float32Array(this.samples.length);
    for (const [delay, feedback] of [[0.0297, 0.62], [0.0371, 0.6], [0.0411, 0.58], [0.0437, 0.56]]) {
      const line = new Float32Array(Math.round(delay * size * RATE));
      let dull = 0;
      const rounds = this.isLoop ? 2 : 1;
      for (let i = 0; i < wet.length * rounds; i++) {
        const place = i % line.length;
        const sample = line[place];
        dull += 0.45 * (sample - dull);
        line[place] = this.samples[i % wet.length] + dull * feedback;
        if (i >= wet.length * (rounds - 1)) wet[i % wet.length] += sample / 4;
      }
    }
    for (let i = 0; i < wet.length; i++) this.samples[i] += share * wet[i];
    return this;
  }

  /** Makes all sounds equally loud, whatever their shape, with a soft end. */
  finish(loudness = 0.15, highest = 0.6) {
    const part = Math.round(0.05 * RATE);
    let loudest = 1e-9;
    for (let from = 0; from < this.samples.length; from += part) {
      const power = this.samples.subarray(from, from + part).reduce((sum, sample) => sum + sample * sample, 0);
      loudest = Math.max(loudest, Math.sqrt(power / part));
    }
    const peak = this.samples.reduce((top, sample) => Math.max(top, Math.abs(sample)), 1e-9);
    const gain = Math.min(loudness / loudest, highest / peak);
    const fade = this.isLoop ? 0 : Math.min(0.03 * RATE, this.samples.length / 4);
    this.samples = this.samples.map((sample, i) => {
      const left = this.samples.length - i;
      return sample * gain * (left < fade ? left / fade : 1);
    });
    return this;
  }
}

/** A 16-bit WAV file of one or two tracks. */
export function toWave(tracks) {
  const frames = tracks[0].samples.length;
  const file = Buffer.alloc(44 + frames * tracks.length * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(tracks.length, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * tracks.length * 2, 28);
  file.writeUInt16LE(tracks.length * 2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(file.length - 44, 40);
  let place = 44;
  for (let i = 0; i < frames; i++) {
    for (const track of tracks) {
      file.writeInt16LE(Math.round(Math.max(-1, Math.min(1, track.samples[i])) * 32767), place);
      place += 2;
    }
  }
  return file;
}
