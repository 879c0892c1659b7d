import {createAudioPlayer, setAudioModeAsync} from 'expo-audio';

/** A handle of a recording that ships with the app. */
export type SoundFile = number;

/** Android would stop the player's music for it. */
const MODE = {playsInSilentMode: true, interruptionMode: 'mixWithOthers'} as const;

/** Plays it once, also on a phone that is set to silent. Gives what stops and releases it. */
export function playSound(file: SoundFile): () => void {
  let isStopped = false;
  let player: ReturnType<typeof createAudioPlayer> | undefined;
  setAudioModeAsync(MODE)
    .then(() => {
      if (isStopped) return;
      player = createAudioPlayer(file);
      player.play();
    })
    // A sound that can't be played is not heard: there is nothing more to tell.
    .catch(() => {});
  return () => {
    isStopped = true;
    player?.pause();
    player?.remove();
    player = undefined;
  };
}
