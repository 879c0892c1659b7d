import {useEffect, useEffectEvent} from 'react';
import {authBrowser} from '#/platform/authBrowser';
import {customerMessaging} from '#/platform/customerMessaging';
import {fullScreen} from '#/platform/fullScreen';
import {inAppBrowser} from '#/platform/inAppBrowser';

/**
 * For each open sheet, dialog or other overlay, this set contains a function that closes the
 * overlay.
 */
const openOverlays = new Set<() => void>();

/**
 * Lets `dismissOverlays` call `onDismiss` while this sheet, dialog or other overlay is open.
 * Otherwise the overlay would cover a screen that is opened by a link or an event.
 */
export function useDismissibleOverlay(isOpen: boolean, onDismiss: () => void): void {
  const handleDismiss = useEffectEvent(onDismiss);
  useEffect(() => {
    if (!isOpen) return;
    const dismiss = () => handleDismiss();
    openOverlays.add(dismiss);
    return () => void openOverlays.delete(dismiss);
  }, [isOpen]);
}

/** Closes all overlays, because they would cover a screen that is opened by a link or an event. */
export function dismissOverlays(): void {
  for (const onDismiss of [...openOverlays]) onDismiss();
  void inAppBrowser.close();
  authBrowser.close();
  customerMessaging.hideMessage();
  void fullScreen.exit();
}
