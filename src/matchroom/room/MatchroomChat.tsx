import {useIntl} from 'react-intl';
import {MatchChatDrawer} from '#/chat/screens/drawer/MatchChatDrawer';
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectMatchIs1v1, selectMatchIsBye} from '#/matchmaking/data/match/selectors';
import {type MatchProps, useOfMatch} from '../shared/useOfMatch';
import {useOwnFactionId} from '../shared/useOwnPart';

export function MatchroomChat({matchId}: MatchProps) {
  const {formatMessage} = useIntl();
  const isBye = useOfMatch(selectMatchIsBye, matchId);
  const is1v1 = useOfMatch(selectMatchIs1v1, matchId);
  const factionId = useOwnFactionId(matchId);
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
