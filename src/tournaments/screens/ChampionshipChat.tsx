/*
 * Opens the chat drawer on the tournament's own channel, with the championship's ID in the place
 * of a match ID.
 */
import {useIntl} from 'react-intl';
import {MatchChatDrawer} from '#/chat/screens/drawer/MatchChatDrawer';
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';

/** Shows the tournament's chat to its participants only. */
export function ChampionshipChat({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  // The hook runs on every render, before the early return, so the order of hooks stays the same
  // when the user joins or leaves. Any subscription is enough, whatever its status.
  if (!useTournamentEntry(championshipId).subscription) return null;
  return (
    <MatchChatDrawer
      matchId={championshipId}
      channelType={ChannelTypes.CHAMPIONSHIP}
      title={formatMessage(sharedMessages.tournament)}
      disableNav
    />
  );
}
