import {useEffect} from 'react';
import {usePrevious} from '#/core/hooks/usePrevious';
import {useAppSelector} from '#/core/store/hooks';
import {
  selectCurrentUserCheckin,
  selectCurrentUserLiveMatch,
} from '#/matchmaking/userMatches/currentUserSelectors';
import {openCheckin} from '#/shell/navigation/openMatch';
import {selectIsAppNavigatorLoaded, selectIsCheckinModalVisible} from '#/shell/navigation/slice';
import {isRegistered} from '#/shell/routes/registry';

/**
 * Brings a found match before the player, whatever screen is open: when it is found, and again when
 * everybody has accepted it. It stands once in the app, however many bars there are, so that a
 * check-in that the player has closed stays closed.
 */
export function FoundMatchOpener() {
  const isReady = useAppSelector(selectIsAppNavigatorLoaded);
  const isAskedElsewhere = useAppSelector(selectIsCheckinModalVisible);
  const checkInId = useAppSelector(selectCurrentUserCheckin)?.id;
  const liveId = useAppSelector(selectCurrentUserLiveMatch)?.id;
  const previousCheckInId = usePrevious(checkInId);

  useEffect(() => {
    if (isReady && checkInId) openCheckin({matchId: checkInId});
  }, [isReady, checkInId]);

  const acceptedId = liveId === previousCheckInId ? liveId : undefined;
  useEffect(() => {
    if (acceptedId && !isAskedElsewhere && isRegistered('Matchroom')) {
      openCheckin({matchId: acceptedId});
    }
  }, [acceptedId, isAskedElsewhere]);
  return null;
}
