import {useEffect, useEffectEvent} from 'react';
import {fullScreen} from '#/platform/fullScreen';
import {inAppBrowser} from '#/platform/inAppBrowser';

/** How each thing that lies over all screens gives way. */
const openOverlays = new Set<() => void>();

/** For a sheet, a dialog or a page of the system's own, which would hide a screen that opens. */
export function useDismissibleOverlay(isUp: boolean, leave: () => void): void {
  const giveWay = useEffectEvent(leave);
  useEffect(() => {
    if (!isUp) return;
    const cover = () => giveWay();
    openOverlays.add(cover);
    return () => void openOverlays.delete(cover);
  }, [isUp]);
}

/** Brings the screens back into view, for one that the player didn't open from what covers them. */
export function dismissOverlays(): void {
  for (const leave of [...openOverlays]) leave();
  void inAppBrowser.close();
  void fullScreen.leave();
}
