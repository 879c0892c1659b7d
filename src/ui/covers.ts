import {useEffect, useEffectEvent} from 'react';
import {fullScreen} from '#/platform/fullScreen';
import {inAppBrowser} from '#/platform/inAppBrowser';

/** How each thing that lies over all screens gives way. */
const covers = new Set<() => void>();

/** For a sheet, a dialog or a page of the system's own, which would hide a screen that opens. */
export function useCover(isUp: boolean, leave: () => void): void {
  const giveWay = useEffectEvent(leave);
  useEffect(() => {
    if (!isUp) return;
    const cover = () => giveWay();
    covers.add(cover);
    return () => void covers.delete(cover);
  }, [isUp]);
}

/** Brings the screens back into view, for one that the player didn't open from what covers them. */
export function uncoverScreens(): void {
  for (const leave of [...covers]) leave();
  void inAppBrowser.close();
  void fullScreen.leave();
}
