/*
 * Tests when `useBannerSheet` reports a dismissal. A small wrapper replaces part of the banner
 * context with real state, so closing the sheet causes a new render as it would in the app.
 */
import {act, renderHook} from '@testing-library/react-native';
import {type ReactNode, useState} from 'react';
import {dismissOverlays} from '#/ui/overlays';
import {useBannerSheet} from './BannerSheet';
import {type EJBottomSheet, TeamBannerContext, useTeamBanner} from './context';

function WithPlayersSheet({children}: {children: ReactNode}) {
  // Only the requested sheet is state here. `sheetOnScreen` stays undefined because the default
  // context's setter does nothing, so no other sheet delays this one.
  const [currentBottomSheet, setSheet] = useState<EJBottomSheet | undefined>('selectPlayers');
  const closeBottomSheet = () => setSheet(undefined);
  return (
    <TeamBannerContext value={{...useTeamBanner(), currentBottomSheet, closeBottomSheet}}>
      {children}
    </TeamBannerContext>
  );
}

function openSheet() {
  const onDismiss = jest.fn();
  const use = () => useBannerSheet('selectPlayers', onDismiss);
  return {onDismiss, ...renderHook(use, {wrapper: WithPlayersSheet})};
}

test('does not call onDismiss when a found match closes the sheet', () => {
  const {result, onDismiss} = openSheet();
  expect(result.current.isVisible).toBe(true);
  act(dismissOverlays);
  expect(result.current.isVisible).toBe(false);
  result.current.onClose();
  expect(onDismiss).not.toHaveBeenCalled();
});

test('does not call onDismiss when a realtime event unmounts the sheet', () => {
  const {result, onDismiss, unmount} = openSheet();
  result.current.onClose();
  expect(onDismiss).toHaveBeenCalledTimes(1);
  // The mock `onDismiss` leaves the sheet current, so only the unmount can stop a second call.
  unmount();
  result.current.onClose();
  expect(onDismiss).toHaveBeenCalledTimes(1);
});
