import {useEffect, useEffectEvent, useState} from 'react';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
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
import {combineRequests, type LoadingState} from '#/ui/async/loadingState';
import type {TabProps} from '../tabs';

/**
 * Always send a new request. No realtime event updates these tables, and the response to a pending
 * request can be older than the last result.
 */
const FORCE_NEW = {forceNew: true};

/** Loads the table of the selected group, or the overall table of a free-for-all tournament. */
export function useRankings({championshipId, isShown}: TabProps) {
  const type = useAppSelector(state => selectType(state, {championshipId}));
  const isFfa = Boolean(getChampionshipFormat(type).isFfa);
  const [selected, setSelected] = useState(0);

  const leaderboardsRequest = useGetLeaderboardsAndRankingsByEntity(
    () => ({
      entityType: 'championship' as const,
      entityId: skipIfMissing(isShown && (isFfa || hasGroupTables(type)) && championshipId),
    }),
    FORCE_NEW,
  );
  // The list also contains a leaderboard for each match of a free-for-all tournament, so stop
  // loading pages once an overall leaderboard is found.
  const overallLeaderboards = isFfa
    ? (leaderboardsRequest.data?.filter(isOverallLeaderboard) ?? [])
    : [];
  useLoadAllPages(leaderboardsRequest, !overallLeaderboards.length);

  // Leaderboards without a result are empty. In a free-for-all tournament, show the first
  // leaderboard that has rankings.
  const leaderboardPage = isFfa
    ? overallLeaderboards.find(({rankings}) => rankings?.length)
    : leaderboardsRequest.data?.[selected];
  const leaderboardId = leaderboardPage?.leaderboard?.id;
  const getRankingsArgs = () => ({leaderboardId: skipIfMissing(leaderboardId)});
  const groupRankings = useGetLeaderboardRankings(
    () => skipIfMissing(!isFfa && getRankingsArgs()),
    FORCE_NEW,
  );
  const ffaRankings = useGetLeaderboardRankings(() => skipIfMissing(isFfa && getRankingsArgs()), {
    ...FORCE_NEW,
    pagination: {pageSize: 40},
  });
  const rankings = isFfa ? ffaRankings : groupRankings;

  // A player who moves up while the pages load might be missing from all pages. Reload the pages
  // once in that case, but not repeatedly, because the total can include players who are on no page
  // at all.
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

  const request: LoadingState = {
    // While no leaderboard has been found, don't let scrolling load more leaderboards, because the
    // list of leaderboards isn't shown.
    ...(leaderboardId ? rankings : {...leaderboardsRequest, loadMore: undefined}),
    revalidate: combineRequests(leaderboardsRequest, rankings).revalidate,
  };
  const groups =
    leaderboardsRequest.data?.map(({leaderboard}) => leaderboard?.leaderboard_name ?? '') ?? [];
  return {request, rankings: rankings.data, groups, selected, setSelected};
}

const isOverallLeaderboard = ({leaderboard}: RankingsPage) =>
  Boolean(leaderboard?.group && !leaderboard.round);
