import {useEffect, useEffectEvent, useState} from 'react';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {REFETCH_AFTER_CHANGE, RequestStatus} from '#/core/requests/types';
import {useLoadAllPages} from '#/core/requests/useLoadAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {useGetLeaderboardsAndRankingsByEntity} from '#/hubs/data/leaderboards/hooks';
import type {RankingsPage} from '#/hubs/data/leaderboards/types';
import {useGetLeaderboardRankings} from '#/hubs/data/userRankings/hooks';
import {
  getChampionshipFormat,
  hasGroupTables,
} from '#/tournaments/data/championship/constants/formats';
import {selectType} from '#/tournaments/data/championship/selectors';
import {combineLoading, type LoadingState} from '#/ui/async/loadingState';
import type {TabProps} from '../tabs';

/** No push tells of a table, and one that is on its way may be from before the last result. */
const FORCE_NEW = {forceNew: true};

/** The tables of a tournament that ranks by points: of a chosen group, or of a free-for-all. */
export function useRankings({championshipId, isShown}: TabProps) {
  const type = useAppSelector(state => selectType(state, {championshipId}));
  const isFfa = Boolean(getChampionshipFormat(type).isFfa);
  const [selected, setSelected] = useState(0);

  const leaderboardsRequest = useGetLeaderboardsAndRankingsByEntity(
    () => ({
      entityType: 'championship' as const,
      entityId: requireArg(isShown && (isFfa || hasGroupTables(type)) && championshipId),
    }),
    FORCE_NEW,
  );
  // A free-for-all has a table for each match too: those are read only until one of its own is found.
  const overallLeaderboards = isFfa
    ? (leaderboardsRequest.data?.filter(isOverallLeaderboard) ?? [])
    : [];
  useLoadAllPages(leaderboardsRequest, !overallLeaderboards.length);

  // Before the first result of its group it is empty.
  const leaderboardPage = isFfa
    ? overallLeaderboards.find(({rankings}) => rankings?.length)
    : leaderboardsRequest.data?.[selected];
  const leaderboardId = leaderboardPage?.leaderboard?.id;
  const getRankingsArgs = () => ({leaderboardId: requireArg(leaderboardId)});
  const groupRankings = useGetLeaderboardRankings(
    () => requireArg(!isFfa && getRankingsArgs()),
    FORCE_NEW,
  );
  const ffaRankings = useGetLeaderboardRankings(() => requireArg(isFfa && getRankingsArgs()), {
    ...FORCE_NEW,
    pagination: {pageSize: 40},
  });
  const rankings = isFfa ? ffaRankings : groupRankings;

  // Who climbs while the pages are read stands on none of them: then all are read once more, and no more
  // than once, since the total may count players whom no page has.
  const areAllPagesLoaded =
    rankings.status === RequestStatus.Loaded &&
    !rankings.hasMoreResults &&
    !rankings.isRevalidating();
  const refetchIfIncomplete = useEffectEvent(() => {
    const {data = [], totalCount = 0} = rankings;
    if (data.length < totalCount) rankings.revalidate(REFETCH_AFTER_CHANGE);
  });
  useEffect(() => {
    if (areAllPagesLoaded) refetchIfIncomplete();
  }, [areAllPagesLoaded]);

  const loading: LoadingState = {
    // The tables themselves aren't what is listed.
    ...(leaderboardId ? rankings : {...leaderboardsRequest, loadMore: undefined}),
    revalidate: combineLoading(leaderboardsRequest, rankings).revalidate,
  };
  const groups =
    leaderboardsRequest.data?.map(({leaderboard}) => leaderboard?.leaderboard_name ?? '') ?? [];
  return {loading, rankings: rankings.data, groups, selected, setSelected};
}

const isOverallLeaderboard = ({leaderboard}: RankingsPage) =>
  Boolean(leaderboard?.group && !leaderboard.round);
