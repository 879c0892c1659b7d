import {useIntl} from 'react-intl';
import {MatchChatDrawer} from '#/chat/screens/drawer/MatchChatDrawer';
import {ChannelTypes} from '#/chat/state/addressing/channelTypes';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {useEntry} from '#/tournaments/joining/useEntry';

/** For those who take part. */
export function ChampionshipChat({championshipId}: ByChampionship) {
  const {formatMessage} = useIntl();
  if (!useEntry(championshipId).subscription) return null;
  return (
    <MatchChatDrawer
      matchId={championshipId}
      channelType={ChannelTypes.CHAMPIONSHIP}
      title={formatMessage(sharedMessages.tournament)}
      disableNav
    />
  );
}
