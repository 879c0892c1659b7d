const listeners: ((event: KeyboardEvent) => void)[] = [];

/** The Escape key acts as the back button. As on Android, only the latest listener is called. */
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
