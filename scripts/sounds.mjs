// Synthesises the sounds that announce a found match. Every run gives the same files.
import {mkdirSync, writeFileSync} from 'node:fs';
import {createMp3Encoder} from 'wasm-media-encoders';

const RATE = 44100;
const FOLDER = new URL('../src/assets/sounds/', import.meta.url);
const {PI, abs, exp, max, min, sin, tanh} = Math;

// A voice is a function of the time in seconds, called once for each sample in turn.

let seed = 1;
function noise() {
  seed = (seed * 48271) % 2147483647;
  return seed / 1073741823.5 - 1;
}

/** A sine whose pitch may glide. */
function oscillator() {
  let phase = 0;
  return hertz => {
    phase += (2 * PI * hertz) / RATE;
    return sin(phase);
  };
}

/** Lets through what lies around a pitch; the less damping, the more it rings. */
function bandPass(damping) {
  let low = 0;
  let band = 0;
  return (input, hertz) => {
    const step = 2 * sin((PI * hertz) / RATE);
    low += step * band;
    band += step * (input - low - damping * band);
    return band * damping;
  };
}

const strike = (t, decay) => (t < 0 ? 0 : min(1, t / 0.004) * exp(-t * decay));
const swell = (t, length) => (t < 0 || t > length ? 0 : sin((PI * t) / length) ** 2);
const bell = (t, hertz, decay = 4) =>
  strike(t, decay) * sin(2 * PI * hertz * t) + 0.3 * strike(t, decay * 2) * sin(4 * PI * hertz * t);
const sum = (list, of) => list.reduce((total, item, index) => total + of(item, index), 0);

function foundTone() {
  return t => bell(t, 659) + bell(t - 0.16, 988, 3.5);
}

function fanfare() {
  const wobble = oscillator();
  return t =>
    sum([523, 659, 784, 1047, 784, 1047], (hertz, i) => bell(t - i * 0.1, hertz, 9)) +
    strike(t - 0.62, 3.5) * wobble(1319 + 70 * sin(2 * PI * 9 * t));
}

function crowd() {
  const [roar, vowel] = [bandPass(0.9), bandPass(0.5)];
  const fans = Array.from({length: 40}, () => ({
    voice: oscillator(),
    pitch: 330 + 150 * noise(),
    start: 0.4 * abs(noise()),
  }));
  return t => {
    const shouts = sum(fans, ({voice, pitch, start}) => {
      const rise = swell(t - start, 2.4);
      return rise * tanh(4 * voice(pitch * (1 + 0.2 * rise)));
    });
    return 0.08 * vowel(shouts, 950) + swell(t, 3) ** 0.5 * roar(noise(), 1100);
  };
}

function wolf() {
  const [throat, overtone, breath] = [oscillator(), oscillator(), bandPass(0.2)];
  return t => {
    const pitch = 300 + 220 * tanh(t * 3) - 150 * max(0, t - 1.7) ** 2 + 5 * sin(2 * PI * 5 * t);
    const howl = throat(pitch) + 0.3 * overtone(2 * pitch) + 0.5 * breath(noise(), 2 * pitch);
    return swell(t, 2.8) ** 0.4 * howl;
  };
}

function radioImpact() {
  const [thud, whistle, swirl] = [oscillator(), oscillator(), bandPass(0.15)];
  return t => {
    const sweep = 400 + 3000 * exp(-t * 1.2) * (1 + 0.5 * sin(2 * PI * (4 + 3 * t) * t));
    const air = 4 * swirl(noise(), sweep) + 0.15 * whistle(sweep / 2);
    return strike(t, 5) * thud(60 + 160 * exp(-t * 18)) + strike(t, 1.8) * air;
  };
}

function thunder() {
  const [crack, rumble] = [bandPass(1.2), bandPass(1)];
  return t =>
    2 * sum([0, 0.06, 0.17], at => strike(t - at, 12)) * crack(noise(), 500 + 2500 * exp(-t * 6)) +
    14 * strike(t, 1.2) * (1 + 0.5 * sin(17 * t) * sin(5 * t)) * rumble(noise(), 130);
}

function whip() {
  const air = bandPass(0.4);
  return t =>
    2 * swell(t, 0.5) * air(noise(), 300 * 12 ** min(1, t / 0.42)) + strike(t - 0.42, 35) * noise();
}

const SOUNDS = {
  'found-tone': {voice: foundTone, seconds: 1.4},
  'found-tone-silly': {voice: fanfare, seconds: 1.8},
  'large-crowd': {voice: crowd, seconds: 3},
  'lone-wolf-howling': {voice: wolf, seconds: 3.2, echo: 0.35},
  'radio-impact-swirl': {voice: radioImpact, seconds: 2},
  'thunder-clap': {voice: thunder, seconds: 3, echo: 0.3},
  'whoosh-whip': {voice: whip, seconds: 1, echo: 0.12},
};

/** All peak alike, and fade out so that none ends in a click. */
function record({voice, seconds, echo = 0}) {
  const play = voice();
  const samples = Float32Array.from({length: seconds * RATE}, (_, i) => play(i / RATE));
  const delay = Math.round(0.21 * RATE);
  for (let i = delay; i < samples.length; i++) samples[i] += echo * samples[i - delay];
  const peak = samples.reduce((most, sample) => max(most, abs(sample)), 0);
  return samples.map((sample, i) => ((0.8 * sample) / peak) * min(1, (seconds - i / RATE) / 0.2));
}

mkdirSync(FOLDER, {recursive: true});
const encoder = await createMp3Encoder();
for (const [id, sound] of Object.entries(SOUNDS)) {
  encoder.configure({sampleRate: RATE, channels: 1, bitrate: 64});
  // The encoder writes each answer over the last one.
  const frames = Buffer.from(encoder.encode([record(sound)]));
  writeFileSync(new URL(`${id}.mp3`, FOLDER), Buffer.concat([frames, encoder.finalize()]));
}
