/** How the video that covers the whole screen gives it back; nothing while none does. */
let exit: (() => Promise<void>) | undefined;

/** What covers the app, so that what can't wait may uncover it. */
export const fullScreen = {
  enter(leave: () => Promise<void>): void {
    exit = leave;
  },
  left(): void {
    exit = undefined;
  },
  async leave(): Promise<void> {
    try {
      await exit?.();
    } catch {
      // It has gone by itself.
    }
  },
};
