/*
 * Writes out two pieces of music as data, one for the hall and one for the battle, and exports
 * them by name. Each is a run of eight-bar sections that pair a row of chords with melodies in
 * text notation, while small helpers pass the chords to accompany to get bass, strummed and held
 * parts. section shifts a group of lines to its starting bar, and the groups are spread into one
 * flat list. All of it is worked out once, when the module loads. Parts that sound together have
 * to agree bar for bar, since nothing here checks their lengths.
 */
import { accompany, type Line, type Track } from './score';

/**
 * Beats in a bar. Lines without a step are written eight tokens to a bar, half a beat each; those
 * with step 0.25 need sixteen.
 */
const bar = 4;
/** Lines of a section, moved to its first bar. */
const section = (first: number, lines: Line[]) => lines.map((line) => ({ ...line, from: (line.from ?? 0) + first * bar }));
/**
 * Puts the bar sign between copies but not after the last, so a differing bar can be joined on
 * with its own sign.
 */
const repeat = (times: number, notes: string) => Array(times).fill(notes).join(' | ');

/**
 * One chord for each of a section's eight bars. This row stops on G, which leads into the C that
 * opens homeEnd.
 */
const home = 'Cmaj7 Am7 Fmaj7 G C Em7 F G';
/**
 * Parts from home in the last two bars, where Dm7 and C bring the tune to rest.
 */
const homeEnd = 'Cmaj7 Am7 Fmaj7 G C Em7 Dm7 C';
const away = 'F G Em7 Am7 Dm7 G C C7';
const dream = 'Am7 Fmaj7 C G Am7 Fmaj7 Dm7 G7';

/**
 * Six bars shared by both endings. There is no bar sign at the end, so whatever follows must add
 * one.
 */
const stroll = `E5 _ G5 _ C6 _ B5 G5 | A5 _ _ E5 G5 _ _ . | F5 _ A5 _ C6 _ A5 F5 | G5 _ _ . D5 _ _ . |
  E5 _ G5 _ C6 _ D6 C6 | B5 _ _ G5 E5 _ _ .`;
/**
 * Its last two bars fit the F and G that close home; strollHome fits the Dm7 and C of homeEnd
 * instead, so the two can't be swapped.
 */
const strollOn = `${stroll} | F5 A5 _ C6 _ A5 G5 F5 | G5 _ D5 _ G5 _ _ .`;
const strollHome = `${stroll} | F5 _ A5 _ G5 F5 _ D5 | C5 _ _ _ . . . .`;
/**
 * A lower voice for strollHome with the same rhythm, so a change to the timing of one is needed in
 * both.
 */
const strollSecond = `C5 _ E5 _ G5 _ G5 E5 | E5 _ _ C5 E5 _ _ . | A4 _ F5 _ A5 _ F5 C5 | D5 _ _ . B4 _ _ . |
  C5 _ E5 _ G5 _ G5 G5 | G5 _ _ E5 B4 _ _ . | D5 _ F5 _ E5 D5 _ B4 | G4 _ _ _ . . . .`;
const song = `C5 _ _ A4 F4 _ A4 _ | B4 _ _ G4 D4 _ _ _ | G4 _ _ B4 E5 _ D5 _ | C5 _ _ _ _ _ . . |
  A4 _ _ F4 D4 _ F4 _ | G4 _ _ A4 B4 _ D5 _ | E5 _ _ D5 C5 _ G4 _ | E4 _ _ _ _ _ . .`;
/**
 * Rests, not holds, stand between the notes; the bell line that plays this has a ring of 6.
 */
const dreaming = `E6 . . . C6 . . . | A5 . . . . . E6 . | G6 . . . E6 . . . | D6 . . . . . B5 . |
  C6 . . . E6 . . . | A6 . . . . . G6 . | F6 . . . D6 . . . | B5 . . . G5 . . .`;

/**
 * The numbers in a pattern are steps of the chord, and the pattern covers one bar, so eight chords
 * give eight bars.
 */
const walkingBass = (chords: string): Line => ({ voice: 'bass', notes: accompany(chords, '1 _ . 5 _ . 1 5', 2), gain: 0.55 });
/**
 * Plays on the second and fourth beats, together with the knock in softBeat, and sits opposite the
 * harp of ripple.
 */
const strum = (chords: string, gain = 0.16): Line => ({
  voice: 'pluck',
  notes: accompany(chords, '. . 3+5+8 . . . 3+5+8 .', 3),
  gain,
  pan: 0.35,
  ring: 2,
});
const ripple = (chords: string, gain = 0.2): Line => ({
  voice: 'harp',
  notes: accompany(chords, '1 5 8 10 12 10 8 5', 3),
  gain,
  pan: -0.35,
  ring: 4,
});
const cushion = (chords: string, gain = 0.06): Line => ({
  voice: 'pad',
  notes: accompany(chords, '3+5+7 _ _ _ _ _ _ _', 3),
  gain,
});
/**
 * The order matters: the hall's opening drops the kick with slice(1), and its dreamy section takes
 * the shaker alone as softBeat[2].
 */
const softBeat: Line[] = [
  { voice: 'kick', notes: repeat(8, 'x . . . . x . .'), gain: 0.32 },
  { voice: 'knock', notes: repeat(8, '. . E5 . . . E5 .'), gain: 0.1, pan: 0.2 },
  { voice: 'shaker', notes: repeat(8, 'x x X x x x X x'), gain: 0.09, pan: -0.25 },
];

/** The hall: a stroll through the toy kingdom on a mild morning. */
const bg: Track = {
  tempo: 96,
  beats: 40 * bar,
  swing: 0.16,
  transpose: 2,
  reverb: 0.16,
  lines: [
    ...section(0, [
      { voice: 'kalimba', notes: strollOn, gain: 0.5, ring: 3 },
      walkingBass(home),
      strum(home),
      cushion(home, 0.04),
      ...softBeat.slice(1),
    ]),
    ...section(8, [
      { voice: 'marimba', notes: strollHome, gain: 0.5, ring: 3, pan: -0.1 },
      { voice: 'kalimba', notes: strollSecond, gain: 0.26, ring: 3, pan: 0.25 },
      {
        voice: 'bell',
        notes: '. . . . . . . . | . . . . . E6 G6 A6 | . . . . . . . . | . . . . B6 A6 G6 .',
        gain: 0.1,
        pan: 0.4,
      },
      walkingBass(homeEnd),
      strum(homeEnd),
      ripple(homeEnd, 0.1),
      ...softBeat,
    ]),
    ...section(16, [
      { voice: 'ocarina', notes: song, gain: 0.24, pan: 0.1 },
      walkingBass(away),
      ripple(away, 0.13),
      strum(away, 0.12),
      cushion(away),
      ...softBeat,
    ]),
    ...section(24, [
      { voice: 'bell', notes: dreaming, gain: 0.26, pan: 0.2, ring: 6 },
      { voice: 'kalimba', notes: accompany(dream, '. 8 . 12 . 10 . 8', 4), gain: 0.22, pan: -0.3, ring: 3 },
      { voice: 'bass', notes: accompany(dream, '1 _ _ _ _ _ 5 _', 2), gain: 0.5 },
      ripple(dream, 0.14),
      cushion(dream, 0.09),
      softBeat[2],
    ]),
    ...section(32, [
      { voice: 'kalimba', notes: strollHome, gain: 0.46, ring: 3 },
      { voice: 'ocarina', notes: strollSecond, gain: 0.1, pan: 0.3 },
      walkingBass(homeEnd),
      strum(homeEnd),
      ripple(homeEnd, 0.12),
      cushion(homeEnd, 0.05),
      ...softBeat,
    ]),
  ],
};

/**
 * Ends on E7, which pulls back to the Am it begins with.
 */
const charge = 'Am Am F G Am C F E7';
const hope = 'F G C Am F G E7 E7';
const hush = 'Dm Dm Am Am F F E7 E7';

const march = `A4 . A4 C5 E5 _ D5 C5 | B4 _ A4 _ . . E4 G4 | A4 . A4 C5 F5 _ E5 C5 | D5 _ B4 _ G4 _ A4 B4 |
  C5 . C5 E5 A5 _ G5 E5 | G5 _ E5 _ C5 _ D5 E5 | F5 _ E5 D5 C5 _ A4 C5 | B4 _ _ _ G#4 _ B4 _`;
/**
 * Follows march beat for beat at a lower pitch. Its G#4 in the last bar belongs to the E7 there.
 */
const marchSecond = `E4 . E4 A4 C5 _ B4 A4 | G4 _ E4 _ . . C4 E4 | F4 . F4 A4 C5 _ C5 A4 | B4 _ G4 _ D4 _ F4 G4 |
  A4 . A4 C5 E5 _ E5 C5 | E5 _ C5 _ G4 _ B4 C5 | A4 _ C5 A4 A4 _ F4 A4 | G#4 _ _ _ E4 _ G#4 _`;
/**
 * Keep to octaves 4 and 5. The last section lifts this by an octave by replacing digits, 5 to 6
 * first and then 4 to 5; in the other order A4 would become A5 and then A6.
 */
const rising = `C5 _ _ A4 C5 _ F5 _ | D5 _ _ B4 D5 _ G5 _ | E5 _ _ G5 E5 _ C5 _ | E5 _ D5 _ C5 _ A4 _ |
  A4 _ C5 _ F5 _ E5 D5 | B4 _ D5 _ G5 _ F5 E5 | E5 _ _ _ _ _ D5 _ | B4 _ G#4 _ B4 _ E5 _`;
const sneaking = `D5 . F5 . A5 . . F5 | . . E5 . D5 . . . | C5 . E5 . A5 . . E5 | . . D5 . C5 . . . |
  A4 . C5 . F5 . . C5 | . . A5 . G5 . F5 . | E5 . G#5 . B5 . . G#5 | . . B5 . E6 . . .`;

const drive = (chords: string): Line => ({ voice: 'bass', notes: accompany(chords, '1 1 8 1 1 5 8 5', 2), gain: 0.5 });
/**
 * Sixteen tokens at a quarter of a beat make the four beats of a bar; changing the step alone
 * would pull it off the chords.
 */
const riff = (chords: string, gain = 0.2): Line => ({
  voice: 'marimba',
  notes: accompany(chords, '8 . 5 8 . 5 10 . 8 . 5 8 12 . 10 .', 3),
  step: 0.25,
  gain,
  pan: -0.35,
  ring: 2,
});
/**
 * Hits fall on tokens 1, 4 and 7, a grouping of three, three and two that pushes against the even
 * bass of drive.
 */
const stabs = (chords: string, gain = 0.16): Line => ({
  voice: 'pluck',
  notes: accompany(chords, '3+5+8 . . 3+5+8 . . 3+5+8 .', 4),
  gain,
  pan: 0.35,
  ring: 1.5,
});
/**
 * The snare plays seven plain bars and then a fill, eight in all. The quiet section picks out the
 * shaker as beat[2], so keep it third.
 */
const beat: Line[] = [
  { voice: 'kick', notes: repeat(8, 'X . . x X . . .'), gain: 0.5 },
  { voice: 'snare', notes: `${repeat(7, '. . X . . . X .')} | . . X . X . X X`, gain: 0.34 },
  { voice: 'shaker', notes: repeat(8, 'X x x x X x x x X x x x X x x x'), step: 0.25, gain: 0.1, pan: 0.25 },
];
/**
 * A single hit, not repeated, so it marks just the first beat of a section that includes it.
 */
const crash: Line = { voice: 'cymbal', notes: 'x', gain: 0.12, pan: 0.2 };

/** The battle: a cheerful charge that lets up once a round. */
const pvpfight: Track = {
  tempo: 128,
  beats: 48 * bar,
  reverb: 0.1,
  lines: [
    ...section(0, [
      { voice: 'marimba', notes: march, gain: 0.55, ring: 2 },
      { voice: 'pluck', notes: march, gain: 0.2 },
      drive(charge),
      riff(charge, 0.14),
      ...beat,
      crash,
    ]),
    ...section(8, [
      { voice: 'horn', notes: march, gain: 0.21 },
      { voice: 'horn', notes: marchSecond, gain: 0.11, pan: 0.3 },
      { voice: 'bell', notes: accompany(charge, '. . . . 8 . 12 .', 5), gain: 0.09, pan: -0.3 },
      drive(charge),
      riff(charge),
      stabs(charge, 0.12),
      ...beat,
    ]),
    ...section(16, [
      { voice: 'ocarina', notes: rising, gain: 0.24, pan: 0.1 },
      { voice: 'kalimba', notes: rising, gain: 0.24, ring: 3 },
      { voice: 'pad', notes: accompany(hope, '3+5+8 _ _ _ _ _ _ _', 3), gain: 0.06 },
      drive(hope),
      stabs(hope),
      ...beat,
      crash,
    ]),
    ...section(24, [
      { voice: 'pluck', notes: sneaking, gain: 0.4, ring: 2 },
      { voice: 'knock', notes: repeat(8, 'A4 . E5 A4 . E5 A4 .'), gain: 0.16, pan: 0.3 },
      { voice: 'bass', notes: accompany(hush, '1 . . 1 . . 5 .', 2), gain: 0.5 },
      { voice: 'pad', notes: accompany(hush, '1+3+5 _ _ _ _ _ _ _', 3), gain: 0.08 },
      { voice: 'kick', notes: repeat(8, 'x . . . . . x .'), gain: 0.4 },
      { voice: 'tom', notes: `${repeat(7, '. . . . . . . .')} | x . x . x x X X`, gain: 0.4 },
      beat[2],
    ]),
    ...section(32, [
      { voice: 'marimba', notes: march, gain: 0.42, ring: 2 },
      { voice: 'horn', notes: march, gain: 0.09, pan: 0.1 },
      { voice: 'marimba', notes: marchSecond, gain: 0.26, pan: 0.3, ring: 2 },
      drive(charge),
      stabs(charge),
      riff(charge, 0.12),
      ...beat,
      crash,
    ]),
    ...section(40, [
      { voice: 'horn', notes: rising, gain: 0.21 },
      { voice: 'bell', notes: rising.replaceAll('5', '6').replaceAll('4', '5'), gain: 0.12, pan: -0.2 },
      drive(hope),
      riff(hope),
      stabs(hope, 0.12),
      ...beat,
    ]),
  ],
};

/**
 * The keys are the names by which a track is looked up. The type accepts any string, so the
 * compiler won't catch a misspelt one.
 */
export const tracks: Record<string, Track> = { bg, pvpfight };
