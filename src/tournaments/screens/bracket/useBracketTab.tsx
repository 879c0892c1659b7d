import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useLoadAllPages} from '#/core/requests/useLoadAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {useGetLeaderboardStanding} from '#/hubs/data/leaderboards/hooks';
import {makeSelectLeaderboardsByGroupAndRound} from '#/hubs/data/leaderboards/selectors';
import {useGetUserLeaderboardRankingV2} from '#/hubs/data/userRankings/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetChampionshipGroup} from '#/tournaments/data/rounds/hooks';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {combineLoading} from '#/ui/async/loadingState';
import {ChipRow} from '#/ui/controls/ChipRow';
import {MatchPlaceholders} from '../matches/MatchCard';
import type {TabContent, TabProps} from '../tabs';
import {useChampionship} from '../useChampionship';
import {FFATournamentMatch} from './FFATournamentMatch';
import {pairWithStandings} from './standings';

/** The matches of a free-for-all, one round at a time. */
export function useBracketTab({championshipId, isShown}: TabProps): TabContent {
  const {formatMessage} = useIntl();
  const [selected, select] = useState(0);
  const [selectStandings] = useState(makeSelectLeaderboardsByGroupAndRound);
  const standings = useAppSelector(state => selectStandings(state, {championshipId}));
  const userId = useAppSelector(selectCurrentUserId);
  const teamId = useTournamentEntry(championshipId).subscription?.team?.id;
  const {totalGroups = 0, totalRounds = 0} = useChampionship(championshipId) ?? {};

  const group = isShown && totalRounds > 0 && totalGroups;
  const numbers = Array.from({length: totalRounds}, (_, index) => index + 1);
  const rounds = useGetChampionshipGroup(() => ({
    championshipId,
    group: requireArg(group),
    round: numbers,
  }));
  const segments = useGetLeaderboardStanding(
    () => ({entityId: championshipId, group: requireArg(group), rounds: numbers}),
    {pagination: {pageSize: 1, initialPage: 1}},
  );
  const own = useGetUserLeaderboardRankingV2(() => ({
    entityId: championshipId,
    teamId: requireArg(isShown && (teamId ?? userId)),
  }));

  const round = rounds.data?.[selected];
  const paired = pairWithStandings(round?.matches, round && standings[totalGroups]?.[round.number]);
  const isPartial = paired.length < (round?.matches?.length ?? 0);
  // An empty list has no end to reach, and a later round may begin in any segment.
  useLoadAllPages(segments, isPartial && !paired.length);

  const loading = combineLoading(rounds, segments);
  const labels = rounds.data?.map(({number}) => formatMessage(sharedMessages.roundX, {number}));
  return {
    loading: {
      ...loading,
      revalidate(options) {
        loading.revalidate(options);
        own.revalidate(options);
      },
      hasMoreResults: isPartial && segments.hasMoreResults,
      loadMore: () => segments.loadMore(),
    },
    header: labels && <ChipRow labels={labels} selected={selected} onSelect={select} />,
    rows: paired.map(pair => ({
      key: pair.match.id,
      kind: 'ffaMatch',
      view: <FFATournamentMatch {...pair} />,
    })),
    followsRounds: true,
    placeholder: <MatchPlaceholders />,
    empty: {title: formatMessage(sharedMessages.nothingToShowAtTheMoment)},
  };
}
