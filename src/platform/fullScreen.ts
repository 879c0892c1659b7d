/** Makes the current video leave full screen. Undefined while no video is in full screen. */
let exitFullScreen: (() => Promise<void>) | undefined;

/** Lets the app close a video that is in full screen, e.g. to show a match that was found. */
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
      // Ignore this error. The video has already left full screen.
    }
  },
};
