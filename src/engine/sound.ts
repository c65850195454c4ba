import { files } from './files';
import { clock } from './time';

interface Track {
  url: string;
  output: GainNode;
  source?: AudioBufferSourceNode;
}

/** The fewest milliseconds between two plays of an effect: closer together they would only sound louder. */
const shortestGap = 40;
/** Every file is mastered near full scale, and a battle plays many at once. */
const headroom = 0.5;
/** A track's file ends with a copy of its beginning, so that the loop can lie clear of the silence that MP3 adds at both ends. */
const loopStart = 0.125;

let context: AudioContext | undefined;
let effects: GainNode;
let music: GainNode;
let track: Track | undefined;
let effectsMuted = false;
let musicMuted = false;
let musicVolume = 1;
let canPlayOgg: boolean | undefined;
const buffers = new Map<string, Promise<AudioBuffer | undefined>>();
const lastPlayed = new Map<string, number>();

/** The audio context, or nothing outside a browser. It stays silent until the first touch. */
function audio(): AudioContext | undefined {
  if (context || typeof AudioContext === 'undefined') return context;
  context = new AudioContext();
  const limiter = new DynamicsCompressorNode(context, { threshold: -6, knee: 3, ratio: 20, attack: 0.002, release: 0.15 });
  // The compressor raises its output by about 3 dB of its own accord.
  limiter.connect(new GainNode(context, { gain: 0.8 })).connect(context.destination);
  effects = context.createGain();
  effects.connect(limiter);
  music = context.createGain();
  music.connect(limiter);
  setVolumes();
  return context;
}

function setVolumes(): void {
  if (!context) return;
  effects.gain.value = effectsMuted ? 0 : headroom;
  music.gain.value = musicMuted ? 0 : musicVolume * headroom;
}

if (typeof document !== 'undefined') {
  // Also after a phone call or a lock screen, which stop the sound again.
  const wake = () => {
    if (audio()?.state !== 'running') audio()?.resume();
  };
  for (const touch of ['pointerdown', 'pointerup', 'keydown']) document.addEventListener(touch, wake, true);
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) context?.suspend();
    else context?.resume();
  });
}

/** OGG files are smaller, but not every browser knows them. */
function address(url: string): string {
  canPlayOgg ??= new Audio().canPlayType('audio/ogg; codecs="vorbis"') !== '';
  return files.address(canPlayOgg ? url.replace(/\.mp3$/, '.ogg') : url.replace(/\.ogg$/, '.mp3'));
}

async function decoded(url: string, audioContext: AudioContext): Promise<AudioBuffer> {
  await files.loadIndex();
  const file = address(url);
  const bytes = await files.read(file);
  try {
    return await audioContext.decodeAudioData(bytes.buffer as ArrayBuffer);
  } catch (error) {
    // Some browsers promise to play OGG files and cannot.
    canPlayOgg = false;
    if (address(url) === file) throw error;
    return decoded(url, audioContext);
  }
}

function buffer(url: string): Promise<AudioBuffer | undefined> {
  const audioContext = audio();
  if (!audioContext) return Promise.resolve(undefined);
  const known = buffers.get(url);
  if (known) return known;
  const loading = decoded(url, audioContext).catch(() => {
    buffers.delete(url);
    return undefined;
  });
  buffers.set(url, loading);
  return loading;
}

function start(data: AudioBuffer, output: AudioNode): AudioBufferSourceNode {
  const source = audio()!.createBufferSource();
  source.buffer = data;
  source.connect(output);
  source.start();
  return source;
}

function fadeOut({ output, source }: Track, seconds: number): void {
  const { currentTime } = audio()!;
  const { gain } = output;
  const { value } = gain;
  // The track may still be fading in.
  gain.cancelScheduledValues(currentTime);
  gain.setValueAtTime(value, currentTime);
  gain.setTargetAtTime(0, currentTime, seconds / 3);
  source?.stop(currentTime + seconds);
}

export const sound = {
  /** Fetches a sound ahead of its first use; without audio it counts as loaded. */
  load: async (url: string): Promise<boolean> => !audio() || (await buffer(url)) !== undefined,

  /** Where a sound's file lies, in the format that this browser plays. */
  address,

  release(url: string): void {
    buffers.delete(url);
  },

  /** Plays an effect, unless it has begun within the last `gap` milliseconds. */
  play(url: string, gap = shortestGap): void {
    const recently = clock.now() - (lastPlayed.get(url) ?? Number.NEGATIVE_INFINITY) < gap;
    if (effectsMuted || recently || audio()?.state !== 'running') return;
    lastPlayed.set(url, clock.now());
    buffer(url).then((data) => data && start(data, effects));
  },

  /** Starts the background music, replacing the current track. */
  playMusic(url: string, { fade = 600 }: { fade?: number } = {}): void {
    const loaded = buffers.get(url);
    sound.stopMusic(fade);
    if (loaded) buffers.set(url, loaded);
    const audioContext = audio();
    if (!audioContext) return;
    const output = audioContext.createGain();
    output.connect(music);
    const started: Track = { url, output };
    track = started;
    buffer(url).then((data) => {
      if (!data || track !== started) return;
      output.gain.setValueAtTime(0, audioContext.currentTime);
      output.gain.linearRampToValueAtTime(1, audioContext.currentTime + fade / 1000);
      // Tracks last whole seconds.
      started.source = Object.assign(start(data, output), {
        loop: true,
        loopStart,
        loopEnd: loopStart + Math.floor(data.duration),
      });
    });
  },

  stopMusic(fade = 300): void {
    if (!track) return;
    fadeOut(track, fade / 1000);
    // A minute of music takes 20 MB.
    buffers.delete(track.url);
    track = undefined;
  },

  get effectsMuted(): boolean {
    return effectsMuted;
  },
  set effectsMuted(muted: boolean) {
    effectsMuted = muted;
    setVolumes();
  },

  get musicMuted(): boolean {
    return musicMuted;
  },
  set musicMuted(muted: boolean) {
    musicMuted = muted;
    setVolumes();
  },

  get musicVolume(): number {
    return musicVolume;
  },
  /** 0 to 1. */
  set musicVolume(volume: number) {
    musicVolume = volume;
    setVolumes();
  },
};
