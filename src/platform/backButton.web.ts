/** On a keyboard, Escape is the way back. */
export const backButton = {
  onPress(listener: () => void): () => void {
    const onKey = ({key}: KeyboardEvent) => {
      if (key === 'Escape') listener();
    };
    window.addEventListener('keydown', onKey);
    return () => window.removeEventListener('keydown', onKey);
  },
};
