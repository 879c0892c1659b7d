/** Ends the full screen of the current video. Undefined while no video is in full screen. */
let exitFullScreen: (() => Promise<void>) | undefined;

/** Lets the app end a video's full screen, for example to show a match that was found. */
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
      // The video has already left full screen.
    }
  },
};
