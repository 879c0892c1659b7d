import type {SoundFile} from './sound';

export function playSound(file: SoundFile): () => void {
  // In browsers, `require` returns the file's URL instead of a number.
  const audio = new Audio(String(file));
  audio.play().catch(() => {});
  return () => audio.pause();
}
