/*
 * Shows the empty state for missions with a button that records the player's request for this
 * game. The recorded vote is read back from the store, and it decides whether the button is
 * disabled.
 */
import {useIntl} from 'react-intl';
import {Platform} from 'react-native';
import {VoteEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {selectHasVotedMission, voteEventMission} from '#/core/memory/cacheComponents';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useToast} from '#/ui/feedback/useToast';
import {appIcons} from '#/ui/media/appIcons';
import EmptyState from '#/ui/states/EmptyState';

/**
 * Shown if a game has no missions. Players can request missions once, which only sends an analytics
 * event.
 */
export function NoMissions({gameId}: {gameId: string}) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const toast = useToast();
  // The vote is looked up by game, so a request for one game leaves the button enabled for the
  // others. The key must match the one dispatched below.
  const hasRequested = useAppSelector(state =>
    Boolean(selectHasVotedMission(state, {currentGame: gameId})),
  );
  // Nothing here waits for a response: the toast opens right after the event is tracked and the
  // vote is dispatched.
  function requestMissions() {
    Analytics.track(VoteEvent({zelvanApp: Platform.OS, location: 'missions', feature: gameId}));
    dispatch(voteEventMission({currentGame: gameId}));
    toast.open({
      title: formatMessage(sharedMessages.successfullySentRequest),
      iconSource: appIcons.icon_check_alone,
    });
  }
  return (
    <EmptyState
      title={formatMessage(sharedMessages.noMissions)}
      description={formatMessage(sharedMessages.wantUsToAddMissions)}
      secondaryButton={{
        title: formatMessage(sharedMessages.requestMissions),
        disabled: hasRequested,
        onPress: requestMissions,
      }}
    />
  );
}
