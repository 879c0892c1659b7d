/*
 * Connects the match room to the chat drawer, and renders nothing for a bye. The team chat is left
 * out of 1v1 matches.
 */
import {useIntl} from 'react-intl';
import {MatchChatDrawer} from '#/chat/screens/drawer/MatchChatDrawer';
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectMatchIs1v1, selectMatchIsBye} from '#/matchmaking/data/match/selectors';
import {useOwnFactionId} from '../shared/currentUserHooks';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

export function MatchroomChat({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const isBye = useMatchSelector(selectMatchIsBye, matchId);
  const is1v1 = useMatchSelector(selectMatchIs1v1, matchId);
  const factionId = useOwnFactionId(matchId);
  // Return only after the hooks above, because React needs the same hooks in each render, and this
  // value can change once the match is loaded.
  if (isBye) return null;
  return (
    <MatchChatDrawer
      matchId={matchId}
      channelType={ChannelTypes.MATCH_ROOM}
      title={formatMessage(sharedMessages.matchroom)}
      showTeamChat={!is1v1}
      userFactionId={factionId}
    />
  );
}
