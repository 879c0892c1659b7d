const listeners: ((event: KeyboardEvent) => void)[] = [];

function onEscape(listener: () => void): () => void {
  const onKey = ({key, isComposing}: KeyboardEvent) => {
    // While a word is being composed, as in Japanese, Escape only cancels the composition.
    if (key === 'Escape' && !isComposing && listeners.at(-1) === onKey) listener();
  };
  listeners.push(onKey);
  // Listen in the capture phase, because text fields stop the propagation of their key events.
  window.addEventListener('keydown', onKey, true);
  return () => {
    listeners.splice(listeners.indexOf(onKey), 1);
    window.removeEventListener('keydown', onKey, true);
  };
}

/** The Escape key acts as the back button. As on Android, only the latest listener is called. */
export const backButton = {onPress: onEscape, onEscape};
