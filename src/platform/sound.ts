import {createAudioPlayer, setAudioModeAsync} from 'expo-audio';

/** A sound file that ships with the app, as returned by `require`. */
export type SoundFile = number;

/** Without "mixWithOthers", Android would stop music that the user is listening to. */
const AUDIO_MODE = {playsInSilentMode: true, interruptionMode: 'mixWithOthers'} as const;

/** Plays a sound once, even if the phone is in silent mode. Returns a function that stops it. */
export function playSound(file: SoundFile): () => void {
  let isStopped = false;
  let player: ReturnType<typeof createAudioPlayer> | undefined;
  setAudioModeAsync(AUDIO_MODE)
    .then(() => {
      if (isStopped) return;
      player = createAudioPlayer(file);
      player.play();
    })
    // Ignore errors, because a missing sound isn't worth an error message.
    .catch(() => {});
  return () => {
    isStopped = true;
    player?.pause();
    player?.remove();
    player = undefined;
  };
}
