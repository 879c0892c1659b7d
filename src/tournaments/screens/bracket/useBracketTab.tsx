/*
 * Builds the content of the bracket tab from three requests: the rounds, their standings and the
 * user's own ranking. The championship supplies the group and round counts that the first two
 * requests need. Standings are read from the store, paired with the matches of the selected round,
 * and turned into one card per pair. Since standings arrive in pages, the hook also decides when
 * more of them are needed.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useLoadAllPages} from '#/core/requests/useLoadAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {useGetLeaderboardStanding} from '#/hubs/data/leaderboards/hooks';
import {makeSelectLeaderboardsByGroupAndRound} from '#/hubs/data/leaderboards/selectors';
import {useGetUserLeaderboardRankingV2} from '#/hubs/data/userRankings/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetChampionshipGroup} from '#/tournaments/data/rounds/hooks';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {combineRequests} from '#/ui/async/loadingState';
import {ChipRow} from '#/ui/controls/ChipRow';
import {MatchPlaceholders} from '../matches/MatchCard';
import type {TabContent, TabProps} from '../tabs';
import {useChampionship} from '../useChampionship';
import {FFATournamentMatch} from './FFATournamentMatch';
import {pairWithStandings} from './standings';

/** Shows the matches of a free-for-all tournament, one round at a time. */
export function useBracketTab({championshipId, isShown}: TabProps): TabContent {
  const {formatMessage} = useIntl();
  // An index into the loaded rounds, not a round number: 0 is the first chip.
  const [selected, setSelected] = useState(0);
  const [selectStandings] = useState(makeSelectLeaderboardsByGroupAndRound);
  const standings = useAppSelector(state => selectStandings(state, {championshipId}));
  const userId = useAppSelector(selectCurrentUserId);
  const teamId = useTournamentEntry(championshipId).subscription?.team?.id;
  // Both counts are 0 until the championship is available, which holds back the requests below.
  const {totalGroups = 0, totalRounds = 0} = useChampionship(championshipId) ?? {};

  // With 2 groups and 3 rounds this is 2, and `roundNumbers` is [1, 2, 3]. While the tab is hidden
  // or there are no rounds, it is `false`, so `skipIfMissing` gets no group.
  const lastGroup = isShown && totalRounds > 0 && totalGroups;
  const roundNumbers = Array.from({length: totalRounds}, (_, index) => index + 1);
  const roundsRequest = useGetChampionshipGroup(() => ({
    championshipId,
    group: skipIfMissing(lastGroup),
    round: roundNumbers,
  }));
  const standingsRequest = useGetLeaderboardStanding(
    () => ({entityId: championshipId, group: skipIfMissing(lastGroup), rounds: roundNumbers}),
    {pagination: {pageSize: 1, initialPage: 1}},
  );
  // The response isn't read here. The cards select the user's ranking from the store. A team's id
  // takes precedence over the user's.
  const userRankingRequest = useGetUserLeaderboardRankingV2(() => ({
    entityId: championshipId,
    teamId: skipIfMissing(isShown && (teamId ?? userId)),
  }));

  const round = roundsRequest.data?.[selected];
  const matchesWithStandings = pairWithStandings(
    round?.matches,
    round && standings[totalGroups]?.[round.number],
  );
  // With 4 matches and 3 standings, one match is still left out of the rows and this is true.
  const hasMissingStandings = matchesWithStandings.length < (round?.matches?.length ?? 0);
  // Load pages of standings until there is one for a match of this round. Further pages load when
  // the player scrolls, but an empty list can't be scrolled.
  useLoadAllPages(standingsRequest, hasMissingStandings && !matchesWithStandings.length);

  const request = combineRequests(roundsRequest, standingsRequest);
  const labels = roundsRequest.data?.map(({number}) =>
    formatMessage(sharedMessages.roundX, {number}),
  );
  return {
    request: {
      ...request,
      // The ranking request isn't part of `request`, so its state doesn't affect the list, but it
      // has to be refreshed separately.
      revalidate(options) {
        request.revalidate(options);
        userRankingRequest.revalidate(options);
      },
      hasMoreResults: hasMissingStandings && standingsRequest.hasMoreResults,
      // Only standings have further pages to load. Loading ends once each match of the selected
      // round has a standing, even if pages remain.
      loadMore: () => standingsRequest.loadMore(),
    },
    header: labels && <ChipRow labels={labels} selected={selected} onSelect={setSelected} />,
    rows: matchesWithStandings.map(matchWithStanding => ({
      key: matchWithStanding.match.id,
      kind: 'ffaMatch',
      view: <FFATournamentMatch {...matchWithStanding} />,
    })),
    shouldRefetchAfterRound: true,
    placeholder: <MatchPlaceholders />,
    empty: {title: formatMessage(sharedMessages.nothingToShowAtTheMoment)},
  };
}
