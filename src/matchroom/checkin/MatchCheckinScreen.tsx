import {useBottomSheetModal} from '@gorhom/bottom-sheet';
import {useEffect, useEffectEvent} from 'react';
import {Keyboard} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import type {ScreenProps} from '#/navigation/routes/params';
import {fullScreen} from '#/platform/fullScreen';
import {inAppBrowser} from '#/platform/inAppBrowser';
import {useModal} from '#/ui/feedback/useModal';
import {FoundMatch} from './FoundMatch';
import {ProposedTeam} from './ProposedTeam';

/** A sheet that is still on its way up can't be closed. */
const SHEET_RISES_MS = 500;

/** Asks the player to take part in what has been found. */
export function MatchCheckin({route}: ScreenProps<'MatchCheckin'>) {
  const {matchId, championshipId} = route.params ?? {};
  const userId = useAppSelector(selectCurrentUserId);
  const {dismissAll: closeSheets} = useBottomSheetModal();
  const {close: closeDialog} = useModal();
  // These lie over every screen, and the question can't wait until they are gone.
  const uncover = useEffectEvent(() => {
    Keyboard.dismiss();
    closeSheets();
    closeDialog();
    void inAppBrowser.close();
    void fullScreen.leave();
  });
  useEffect(() => {
    uncover();
    const timer = setTimeout(() => uncover(), SHEET_RISES_MS);
    return () => clearTimeout(timer);
  }, []);

  if (!userId) return null;
  if (matchId) return <FoundMatch key={matchId} matchId={matchId} userId={userId} />;
  if (!championshipId) return null;
  return <ProposedTeam key={championshipId} championshipId={championshipId} userId={userId} />;
}
