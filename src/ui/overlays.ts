import {useEffect, useEffectEvent} from 'react';
import {fullScreen} from '#/platform/fullScreen';
import {inAppBrowser} from '#/platform/inAppBrowser';

/** How each thing that lies over all screens gives way. */
const openOverlays = new Set<() => void>();

/** For a sheet, a dialog or a page of the system's own, which would hide a screen that opens. */
export function useDismissibleOverlay(isOpen: boolean, onDismiss: () => void): void {
  const handleDismiss = useEffectEvent(onDismiss);
  useEffect(() => {
    if (!isOpen) return;
    const dismiss = () => handleDismiss();
    openOverlays.add(dismiss);
    return () => void openOverlays.delete(dismiss);
  }, [isOpen]);
}

/** Brings the screens back into view, for one that the player didn't open from what covers them. */
export function dismissOverlays(): void {
  for (const onDismiss of [...openOverlays]) onDismiss();
  void inAppBrowser.close();
  void fullScreen.exit();
}
