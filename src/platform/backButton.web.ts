const listeners: ((event: KeyboardEvent) => void)[] = [];

/** On a keyboard, Escape is the way back. As on Android, the one who listened last gets it alone. */
export const backButton = {
  onPress(listener: () => void): () => void {
    const onKey = (event: KeyboardEvent) => {
      if (event.key === 'Escape' && listeners.at(-1) === onKey) listener();
    };
    listeners.push(onKey);
    window.addEventListener('keydown', onKey);
    return () => {
      listeners.splice(listeners.indexOf(onKey), 1);
      window.removeEventListener('keydown', onKey);
    };
  },
};
