/*
 * Lists a user's matches in the one game given by the route, with a placeholder and a text for an
 * empty result. The same user and game go to the history hook and to each card.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {MatchCardsPlaceholder} from '#/stats/history/MatchCard';
import {UserMatchHistory} from '#/stats/history/UserMatchHistory';
import {useUserMatchHistory} from '#/stats/history/useUserMatchHistory';
import {AsyncList} from '#/ui/async/AsyncList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';

/** Lists the past matches of any user in one game. */
export function MatchHistory({route}: ScreenProps<'MatchHistory'>) {
  const {id: userId, gameId} = route.params.data;
  const {formatMessage} = useIntl();
  const gameIds = [gameId];
  // Both automatic refreshes are turned off here, whereas the `Matches` screen calls this hook
  // without options.
  const history = useUserMatchHistory({
    userId,
    gameIds,
    revalidateOnAppStateChange: false,
    revalidateOnLiveMatchEnd: false,
  });
  return (
    <AsyncList
      request={history}
      data={history.data}
      keyExtractor={({matchId}) => matchId}
      renderItem={({item}) => <UserMatchHistory match={item} userId={userId} gameIds={gameIds} />}
      rowInset={SCREEN_PADDING}
      contentContainerStyle={{paddingTop: SCREEN_PADDING}}
      placeholder={<MatchCardsPlaceholder />}
      empty={{title: formatMessage(sharedMessages.noResultsFound)}}
    />
  );
}
