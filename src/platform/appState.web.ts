const current = (): string =>
  globalThis.document?.visibilityState === 'hidden' ? 'background' : 'active';

export const appState = {
  current,
  onChange(listener: (state: string) => void): () => void {
    const report = () => listener(current());
    globalThis.document?.addEventListener('visibilitychange', report);
    return () => globalThis.document?.removeEventListener('visibilitychange', report);
  },
};
