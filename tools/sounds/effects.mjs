// All short sounds. Everything is in C major, mostly its five-note scale, so that whatever sounds together fits.

import { Track, pitch } from './synth.mjs';

const sound = (seconds) => new Track(seconds);
const loop = (seconds) => new Track(seconds, { isLoop: true });

const COINS = ['E6 A6', 'G6 C7', 'D6 G6'];
const coin = (notes, bend) => sound(0.35).run('bell', bend ? notes.split(' ').reverse().join(' ') : notes, 0.045, 1, 0.45);

/** The clicks of a small toothed wheel. */
const wheel = (track, times, note, volume) => times.reduce((all, time) => all.wood(time, note, volume, 0.35), track);

const steps = (count, gap) => Array.from({ length: count }, (_, i) => i * gap);

/** Little feet: a trot of soft knocks. */
const feet = (gap, frequency) => {
  const track = loop(gap * 8);
  steps(8, gap).forEach((time, i) => track.thud(time, frequency * (i % 2 ? 1.12 : 1), i % 4 ? 0.7 : 1, 0.02).air(time, 0.03, 2500, 1800, 0.25));
  return track;
};

const SPIN_NOTES = ['C5', 'D5', 'E5', 'G5', 'A5', 'C6', 'D6', 'E6', 'G6', 'A6'];
const spin = (index) => sound(0.3).wood(0, SPIN_NOTES[index - 1], 1).bell(0.005, SPIN_NOTES[index - 1], 0.35, 0.4).room(0.1);

const steady = { peak: 0.5, shape: () => 1 };

/** Sounds that go on: the noise at the end of a loop runs into the one at its beginning. */
const steadyAir = (seconds, frequency, width, shape = () => 1) => {
  const source = new Track(seconds * 1.5).air(0, seconds * 1.5, frequency, frequency, 1, { ...steady, width });
  const track = loop(seconds);
  const length = track.samples.length;
  const blend = Math.floor(length / 2);
  for (let i = 0; i < length; i++) {
    const share = Math.min(i / blend, 1);
    const tail = share < 1 ? source.samples[length + i] * Math.sqrt(1 - share) : 0;
    track.samples[i] = (source.samples[i] * Math.sqrt(share) + tail) * shape(i / length);
  }
  return track;
};
const swell = (times, depth) => (share) => 1 - depth + depth * Math.sin(Math.PI * times * share) ** 2;

export const effects = {
  // The interface
  button: sound(0.14).wood(0, 'G5', 1, 0.5).thud(0, 190, 0.5, 0.015),
  pop_up: sound(0.45).air(0, 0.2, 500, 1600, 0.25).run('wood', 'G4 C5 E5', 0.05, 0.8).room(0.15),
  tooltip_open: sound(0.25).run('wood', 'E5 A5', 0.05, 0.9, 0.7),
  counter: sound(0.1).wood(0, 'C6', 1, 0.35),
  progress_bar: (() => {
    const track = loop(0.96);
    steps(8, 0.12).forEach((time, i) => track.wood(time, ['C5', 'E5', 'G5', 'E5'][i % 4], 0.8, 0.5));
    return track;
  })(),
  timer: (() => {
    const track = loop(1);
    return track.wood(0, 'G5', 1, 0.4).wood(0.5, 'E5', 0.8, 0.4);
  })(),
  purchase_inability: sound(0.35).wood(0, 'E4', 1).wood(0.11, 'C4', 1).room(0.1),
  open_upgrade: sound(0.5).air(0, 0.18, 700, 2200, 0.3).run('wood', 'C5 G5', 0.07, 0.8).bell(0.14, 'C6', 0.4, 0.6).room(0.15),
  appear_new_bonus: sound(0.9).run('bell', 'G5 C6 E6', 0.09, 0.8, 0.8).room(0.2),
  endless_offer_click_after_lot_chance: sound(0.7).thud(0, 220, 0.6).run('bell', 'C6 G6', 0.08, 0.8, 0.7).room(0.2),

  // Money
  fundraising_once_1: coin(COINS[0]),
  fundraising_once_2: coin(COINS[1]),
  fundraising_once_3: coin(COINS[2]),
  fundraising_up_once_1: coin(COINS[0]).air(0, 0.08, 3000, 5000, 0.12),
  fundraising_up_once_2: coin(COINS[1]).air(0, 0.08, 3000, 5000, 0.12),
  fundraising_up_once_3: coin(COINS[2]).air(0, 0.08, 3000, 5000, 0.12),
  fundraising_down_once_1: coin(COINS[0], true).thud(0.04, 260, 0.3, 0.02),
  fundraising_down_once_2: coin(COINS[1], true).thud(0.04, 260, 0.3, 0.02),
  fundraising_down_once_3: coin(COINS[2], true).thud(0.04, 260, 0.3, 0.02),
  depositing_money: (() => {
    const track = loop(0.8);
    steps(8, 0.1).forEach((time, i) => {
      track.bell(time, ['E6', 'G6', 'A6', 'G6'][i % 4], 0.5, 0.25).air(time, 0.05, 3500, 2500, 0.35);
    });
    return track;
  })(),
  cash_register: (() => {
    const track = sound(0.9);
    wheel(track, [0, 0.05, 0.1], 'E5', 0.5);
    return track.thud(0.15, 150, 0.7, 0.04).bell(0.17, 'C6', 0.8).bell(0.17, 'E6', 0.6).room(0.15);
  })(),
  gem_flight: sound(0.8).run('bell', 'E6 G6 C7 E7', 0.055, 0.7, 0.7).room(0.25),
  piggy_bank_open: sound(0.6).thud(0, 170, 0.8).run('wood', 'C5 E5 G5', 0.07, 0.7).room(0.15),
  piggy_bank_buy: sound(1.1).air(0, 0.12, 2500, 900, 0.6).run('bell', 'C6 E6 G6 C7 G6 C7', 0.07, 0.7, 0.7).room(0.2),
  piggy_fail_red: sound(0.5).slide(0, 0.3, 330, 262, 0.7, 0.02).thud(0.02, 140, 0.5).room(0.1),

  // The house
  reception_bell: sound(1.4).ring(0, pitch('C6'), 1, [[1, 1, 0.35], [2.7, 0.5, 0.22], [5.2, 0.22, 0.1], [8.3, 0.08, 0.05]]).thud(0, 900, 0.2, 0.006).room(0.12),
  object_transfer: sound(0.16).thud(0, 300, 0.8, 0.02).wood(0.005, 'E5', 0.5, 0.4),
  appear_room: (() => {
    const track = sound(1.5).air(0, 0.5, 300, 1800, 0.35, { peak: 0.7 }).thud(0.32, 110, 0.8, 0.08);
    ['C5', 'E5', 'G5', 'C6'].forEach((note, i) => track.bell(0.34 + i * 0.09, note, 0.7));
    return track.room(0.22);
  })(),
  upgrade_worker: sound(0.9).run('wood', 'C5 D5 E5 G5', 0.06, 0.7).bell(0.26, 'C6', 0.8).room(0.18),
  change_hotel: sound(1.5).bell(0, 'G5', 0.6).bell(0.16, 'C6', 0.7).air(0.05, 0.8, 260, 1300, 0.8, { peak: 0.5, width: 0.9 }).thud(0.72, 85, 0.7, 0.07).room(0.2),
  motion_camera: sound(0.7).air(0, 0.65, 280, 900, 1, { peak: 0.45, width: 0.9 }),
  car_motion: sound(1.6).slide(0, 1.5, 82, 110, 0.7, 0.02).air(0, 1.5, 260, 420, 0.5, { peak: 0.4 }),
  receive_transport: sound(1).slide(0, 0.16, pitch('E5'), pitch('E5'), 0.5).slide(0.2, 0.26, pitch('G5'), pitch('G5'), 0.5).bell(0.5, 'C6', 0.5).room(0.15),
  appear_vip_guest: sound(1.6).run('bell', 'G5 - C6 E6 - G6', 0.11, 0.7, 1.1).string(0, 'C4', 0.5).string(0.33, 'G4', 0.4).room(0.25),
  cleaning_process: steadyAir(1.2, 1500, 0.45, swell(4, 0.85)),
  broom_swift: steadyAir(1.2, 1800, 0.45, swell(6, 0.85)),
  broom_busy: steadyAir(1.2, 2100, 0.45, swell(8, 0.85)),
  broom_whirling: steadyAir(1.2, 2500, 0.45, swell(12, 0.8)),
  completion_cleaning: sound(0.9).air(0, 0.12, 1800, 4200, 0.2).run('bell', 'E6 G6 C7', 0.07, 0.7, 0.7).room(0.2),
  completion_cleaning_quiet: sound(0.5).run('bell', 'G6 C7', 0.07, 0.7, 0.5).room(0.15),

  // Vehicles on their way; each plays one of these at a pitch of its own
  ride_wheels: steadyAir(1.2, 420, 0.8, swell(6, 0.3)),
  ride_hum: steadyAir(1, 500, 0.5).add(0, 1, 0.3, (t) => Math.sin(2 * Math.PI * 196 * t) + 0.35 * Math.sin(2 * Math.PI * 392 * t)),
  ride_chain: wheel(steadyAir(0.8, 700, 0.6, () => 0.4), steps(8, 0.1), 'A5', 0.35),
  ride_hooves: (() => {
    const track = loop(0.96);
    [0, 0.12, 0.32, 0.48, 0.6, 0.8].forEach((time, i) => track.wood(time, i % 3 ? 'E5' : 'C5', i % 3 ? 0.6 : 1, 0.3).thud(time, 260, 0.5, 0.02));
    return track;
  })(),
  ride_motor: steps(10, 0.1).reduce((track, time, i) => track.thud(time, i % 2 ? 105 : 92, 0.9, 0.035), steadyAir(1, 300, 0.8, () => 0.35)),
  ride_air: steadyAir(1.6, 800, 0.8, swell(2, 0.5)),
  ride_rotor: steadyAir(0.9, 520, 0.7, swell(9, 0.9)),
  ride_spring: loop(1).slide(0, 0.2, 260, 620, 0.6, 0.03).thud(0, 130, 0.5).slide(0.5, 0.2, 260, 620, 0.6, 0.03).thud(0.5, 130, 0.5),
  ride_water: steadyAir(1.4, 1100, 0.7, swell(3, 0.75)),

  // Progress
  level_up: (() => {
    const track = sound(2.6);
    ['C5', 'E5', 'G5', 'C6'].forEach((note, i) => track.bell(i * 0.12, note, 0.7));
    for (const note of ['C5', 'E5', 'G5', 'C6', 'E6']) track.bell(0.62, note, 0.5, 1.8);
    return track.string(0, 'C3', 0.6, 1.5).string(0.62, 'C3', 0.7, 2).room(0.25);
  })(),
  level_up_character: sound(1.3).run('bell', 'C5 G5 E5 C6 G6', 0.08, 0.7, 0.9).room(0.2),
  perk_get: sound(1).run('wood', 'G5 A5', 0.06, 0.6).run('bell', '- - C6 E6', 0.07, 0.8).room(0.2),
  flight_stars_bar: sound(0.6).air(0, 0.14, 2500, 5000, 0.12).run('bell', 'A6 E6', 0.05, 0.7, 0.6).room(0.2),
  arrival_points: sound(0.35).bell(0, 'G6', 0.7, 0.5).wood(0, 'G5', 0.4),

  // Rewards
  reward_whoosh: sound(0.5).air(0, 0.45, 400, 2600, 1, { peak: 0.6, width: 0.8 }),
  reward_switch: sound(0.25).wood(0, 'C5', 0.9, 0.6).air(0, 0.08, 1500, 2600, 0.2),
  reward_highlight: sound(0.9).run('bell', 'C6 E6 G6', 0.05, 0.6, 0.9).room(0.25),
  reward_central_screen: sound(1.6).thud(0, 120, 0.6, 0.07).run('bell', 'G5 C6 E6 G6 C7', 0.07, 0.7, 1.1).room(0.25),

  // Live events
  spray_loop: steadyAir(1, 2600, 0.5, swell(1, 0.2)),
  perfume_loop: steadyAir(1.2, 3000, 0.4, swell(3, 0.9)),
  vacuum_cleaner_loop: (() => {
    const track = steadyAir(1, 700, 1.2);
    const hum = (t) => Math.sin(2 * Math.PI * 110 * t) + 0.4 * Math.sin(2 * Math.PI * 220 * t);
    return track.add(0, 1, 0.25, hum);
  })(),
  gas_loop: steadyAir(1.4, 900, 0.6, swell(2, 0.35)),
  roach_move_loop: feet(0.07, 520),
  roach_death: sound(0.4).thud(0, 240, 0.9, 0.03).slide(0.03, 0.2, 620, 240, 0.4).air(0, 0.08, 2400, 900, 0.4),
  turkey_move_loop: feet(0.16, 240),
  turkey_feed_loop: (() => {
    const track = loop(0.9);
    [0, 0.12, 0.3, 0.42, 0.62].forEach((time) => track.wood(time, 'A4', 0.7, 0.3).air(time, 0.04, 1800, 1200, 0.4));
    return track;
  })(),
  turkey_death: sound(0.7).slide(0, 0.12, 520, 420, 0.5, 0.06).slide(0.13, 0.12, 500, 400, 0.5, 0.06).slide(0.27, 0.3, 520, 300, 0.5, 0.08),
  elf_move_loop: (() => {
    const track = feet(0.14, 380);
    steps(4, 0.28).forEach((time) => track.bell(time, 'E7', 0.18, 0.25));
    return track;
  })(),
  elf_feed_loop: (() => {
    const track = loop(1.2);
    [0, 0.3, 0.6, 0.9].forEach((time, i) => track.bell(time, ['G6', 'E6', 'A6', 'E6'][i], 0.5, 0.5).air(time, 0.05, 3000, 2000, 0.2));
    return track;
  })(),
  elf_death: sound(0.8).slide(0, 0.25, 520, 900, 0.4, 0.02).run('bell', '- - G6 C7', 0.08, 0.6, 0.7).room(0.2),
  cupid_move_loop: (() => {
    const track = loop(1.2);
    steps(6, 0.2).forEach((time, i) => track.air(time, 0.17, 500, 900, 0.6).bell(time, i % 2 ? 'C6' : 'G6', 0.08, 0.4));
    return track;
  })(),
  cupid_catch: sound(1).run('bell', 'E6 G6 C7', 0.09, 0.7).string(0, 'C5', 0.5).room(0.25),

  // The wheel of fortune: ten steps that climb while it slows down
  lottery_spin_loop: (() => {
    const track = loop(0.64);
    wheel(track, steps(8, 0.08), 'C5', 0.8);
    return track;
  })(),
  ...Object.fromEntries(SPIN_NOTES.map((_, i) => [`lottery_spin_${i + 1}`, spin(i + 1)])),
  lottery_spin_stop: sound(1.4).thud(0, 130, 0.6).run('bell', 'C6 E6 G6 C7', 0.05, 0.7, 1.2).room(0.25),
};
