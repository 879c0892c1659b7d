import type {SoundFile} from './sound';

export function playSound(file: SoundFile): () => void {
  // In the browser the handle is the file's address.
  const audio = new Audio(String(file));
  audio.play().catch(() => {});
  return () => audio.pause();
}
