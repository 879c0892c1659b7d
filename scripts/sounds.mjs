// Synthesizes the sounds that announce a found match. Every run produces the same files.
import {mkdirSync, writeFileSync} from 'node:fs';
import {createMp3Encoder} from 'wasm-media-encoders';

const RATE = 44100;
const FOLDER = new URL('../src/assets/sounds/', import.meta.url);
const {PI, abs, exp, max, min, sin, tanh} = Math;

// Each function below creates a voice: a function that returns the sample at a time in seconds.
// Call a voice once for every sample, in order, because its oscillators and filters have a state.

let seed = 1;
function getNoise() {
  seed = (seed * 48271) % 2147483647;
  return seed / 1073741823.5 - 1;
}

/** Returns a sine wave generator whose frequency can change from sample to sample. */
function createOscillator() {
  let phase = 0;
  return hertz => {
    phase += (2 * PI * hertz) / RATE;
    return sin(phase);
  };
}

/** Returns a filter that keeps frequencies near a pitch. Less damping makes it resonate longer. */
function createBandPass(damping) {
  let low = 0;
  let band = 0;
  return (input, hertz) => {
    const step = 2 * sin((PI * hertz) / RATE);
    low += step * band;
    band += step * (input - low - damping * band);
    return band * damping;
  };
}

const getStrikeVolume = (t, decay) => (t < 0 ? 0 : min(1, t / 0.004) * exp(-t * decay));
const getSwellVolume = (t, length) => (t < 0 || t > length ? 0 : sin((PI * t) / length) ** 2);
const getBellSample = (t, hertz, decay = 4) =>
  getStrikeVolume(t, decay) * sin(2 * PI * hertz * t) +
  0.3 * getStrikeVolume(t, decay * 2) * sin(4 * PI * hertz * t);
const sumBy = (list, of) => list.reduce((total, item, index) => total + of(item, index), 0);

function createFoundTone() {
  return t => getBellSample(t, 659) + getBellSample(t - 0.16, 988, 3.5);
}

function createFanfare() {
  const wobble = createOscillator();
  return t =>
    sumBy([523, 659, 784, 1047, 784, 1047], (hertz, i) => getBellSample(t - i * 0.1, hertz, 9)) +
    getStrikeVolume(t - 0.62, 3.5) * wobble(1319 + 70 * sin(2 * PI * 9 * t));
}

function createCrowd() {
  const [roar, vowel] = [createBandPass(0.9), createBandPass(0.5)];
  const fans = Array.from({length: 40}, () => ({
    voice: createOscillator(),
    pitch: 330 + 150 * getNoise(),
    start: 0.4 * abs(getNoise()),
  }));
  return t => {
    const shouts = sumBy(fans, ({voice, pitch, start}) => {
      const rise = getSwellVolume(t - start, 2.4);
      return rise * tanh(4 * voice(pitch * (1 + 0.2 * rise)));
    });
    return 0.08 * vowel(shouts, 950) + getSwellVolume(t, 3) ** 0.5 * roar(getNoise(), 1100);
  };
}

function createWolf() {
  const [throat, overtone, breath] = [createOscillator(), createOscillator(), createBandPass(0.2)];
  return t => {
    const pitch = 300 + 220 * tanh(t * 3) - 150 * max(0, t - 1.7) ** 2 + 5 * sin(2 * PI * 5 * t);
    const howl = throat(pitch) + 0.3 * overtone(2 * pitch) + 0.5 * breath(getNoise(), 2 * pitch);
    return getSwellVolume(t, 2.8) ** 0.4 * howl;
  };
}

function createRadioImpact() {
  const [thud, whistle, swirl] = [createOscillator(), createOscillator(), createBandPass(0.15)];
  return t => {
    const sweep = 400 + 3000 * exp(-t * 1.2) * (1 + 0.5 * sin(2 * PI * (4 + 3 * t) * t));
    const air = 4 * swirl(getNoise(), sweep) + 0.15 * whistle(sweep / 2);
    return getStrikeVolume(t, 5) * thud(60 + 160 * exp(-t * 18)) + getStrikeVolume(t, 1.8) * air;
  };
}

function createThunder() {
  const [crack, rumble] = [createBandPass(1.2), createBandPass(1)];
  return t =>
    2 *
      sumBy([0, 0.06, 0.17], at => getStrikeVolume(t - at, 12)) *
      crack(getNoise(), 500 + 2500 * exp(-t * 6)) +
    14 * getStrikeVolume(t, 1.2) * (1 + 0.5 * sin(17 * t) * sin(5 * t)) * rumble(getNoise(), 130);
}

function createWhip() {
  const air = createBandPass(0.4);
  return t =>
    2 * getSwellVolume(t, 0.5) * air(getNoise(), 300 * 12 ** min(1, t / 0.42)) +
    getStrikeVolume(t - 0.42, 35) * getNoise();
}

const SOUNDS = {
  'found-tone': {voice: createFoundTone, seconds: 1.4},
  'found-tone-silly': {voice: createFanfare, seconds: 1.8},
  'large-crowd': {voice: createCrowd, seconds: 3},
  'lone-wolf-howling': {voice: createWolf, seconds: 3.2, echo: 0.35},
  'radio-impact-swirl': {voice: createRadioImpact, seconds: 2},
  'thunder-clap': {voice: createThunder, seconds: 3, echo: 0.3},
  'whoosh-whip': {voice: createWhip, seconds: 1, echo: 0.12},
};

/** Renders a sound with the common peak volume. A fade-out avoids a click at the end. */
function renderSamples({voice, seconds, echo = 0}) {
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
  // Copy the encoded data, because the encoder reuses its buffer for the next result.
  const frames = Buffer.from(encoder.encode([renderSamples(sound)]));
  writeFileSync(new URL(`${id}.mp3`, FOLDER), Buffer.concat([frames, encoder.finalize()]));
}
