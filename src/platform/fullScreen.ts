/** How the video that covers the whole screen gives it back; nothing while none does. */
let exitFullScreen: (() => Promise<void>) | undefined;

/** What covers the app, so that what can't wait may uncover it. */
export const fullScreen = {
  onEnter(exit: () => Promise<void>): void {
    exitFullScreen = exit;
  },
  onExit(): void {
    exitFullScreen = undefined;
  },
  async exit(): Promise<void> {
    try {
      await exitFullScreen?.();
    } catch {
      // It has gone by itself.
    }
  },
};
