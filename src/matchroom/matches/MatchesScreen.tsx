/*
 * Combines two sources in one sectioned list: the player's current matches, read from the store,
 * and the match history. The two kinds of item have different shapes, and `isPastMatch` picks the
 * key, the item type and the card for each. Their requests are merged into one loading state, so
 * that the list can treat them as a single request.
 */
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {MatchState} from '#/matchmaking/data/match/types';
import {
  makeSelectCurrentUserLiveUserMatches,
  makeSelectCurrentUserMatchesByState,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {useGetUserMatches} from '#/matchmaking/data/userMatches/hooks';
import type {UserMatch as CurrentMatch} from '#/matchmaking/data/userMatches/types';
import {openMatchroom} from '#/navigation/openMatch';
import type {MatchHistory} from '#/stats/data/types';
import {MatchCardsPlaceholder} from '#/stats/history/MatchCard';
import {UserMatchHistory} from '#/stats/history/UserMatchHistory';
import {useUserMatchHistory} from '#/stats/history/useUserMatchHistory';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import type {LoadingState} from '#/ui/async/loadingState';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {UserMatch} from './UserMatch';

const selectLiveMatches = makeSelectCurrentUserLiveUserMatches();
const selectMatchesByState = makeSelectCurrentUserMatchesByState();

/** Sorts by date, with the next match first and matches without a date last. */
const compareBySchedule = (a: CurrentMatch, b: CurrentMatch) =>
  (Date.parse(a.schedule ?? '') || Infinity) - (Date.parse(b.schedule ?? '') || Infinity) || 0;

/**
 * Only history items may have a `matchId`; current matches use `id`. TypeScript infers a type
 * guard from this expression, which the callbacks below need, so an explicit `boolean` return type
 * would break them.
 */
const isPastMatch = (match: CurrentMatch | MatchHistory) => 'matchId' in match;

/** Lists the player's ongoing, scheduled and past matches. */
export function Matches() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const liveMatches = useAppSelector(selectLiveMatches);
  const scheduledMatches = useAppSelector(state =>
    selectMatchesByState(state, {matchState: MatchState.Scheduled}),
  );
  const userMatchesRequest = useGetUserMatches();
  const history = useUserMatchHistory();
  // Comes after the hooks, whose order must not change, and guarantees a user ID for the refresh
  // and the cards below.
  if (!userId) return null;

  // Everything except these two members comes from the history. The list counts as revalidating
  // until both requests are done.
  const request: LoadingState = {
    ...history,
    isRevalidating: history.isRevalidating || userMatchesRequest.isLoading,
    // Refreshing the history alone would leave the ongoing and scheduled sections as they were, so
    // both requests start with the same options.
    revalidate(options) {
      userMatchesRequest.dispatchRequest({userId}, options);
      history.revalidate(options);
    },
  };
  // `sort` works in place, so the scheduled matches are copied first to leave the store's array
  // unchanged. In `compareBySchedule`, a missing date parses to NaN and becomes Infinity. Two such
  // matches subtract to NaN, which `|| 0` turns into a tie.
  return (
    <AsyncSectionList<CurrentMatch | MatchHistory>
      request={request}
      sections={[
        {key: 'ongoing', title: formatMessage(sharedMessages.ongoing), data: liveMatches ?? []},
        {
          key: 'scheduled',
          title: formatMessage(sharedMessages.scheduled),
          data: [...(scheduledMatches ?? [])].sort(compareBySchedule),
        },
        {key: 'past', title: formatMessage(sharedMessages.past), data: history.data ?? []},
      ]}
      keyExtractor={match => (isPastMatch(match) ? match.matchId : match.id)}
      getItemType={match => (isPastMatch(match) ? 'past' : 'current')}
      renderItem={({item}) =>
        isPastMatch(item) ? (
          <UserMatchHistory match={item} userId={userId} />
        ) : (
          <UserMatch match={item} onPress={() => openMatchroom(item.id)} />
        )
      }
      rowInset={SCREEN_PADDING}
      placeholder={<MatchCardsPlaceholder />}
      empty={{title: formatMessage(sharedMessages.youHaveNoMatchesYet)}}
    />
  );
}
