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
  const [selected, select] = useState(0);

  const boards = useGetLeaderboardsAndRankingsByEntity(
    () => ({
      entityType: 'championship' as const,
      entityId: requireArg(isShown && (isFfa || hasGroupTables(type)) && championshipId),
    }),
    FORCE_NEW,
  );
  // A free-for-all has a table for each match too: those are read only until one of its own is found.
  const overall = isFfa ? (boards.data?.filter(isOverall) ?? []) : [];
  useLoadAllPages(boards, !overall.length);

  // Before the first result of its group it is empty.
  const board = isFfa ? overall.find(({rankings}) => rankings?.length) : boards.data?.[selected];
  const leaderboardId = board?.leaderboard?.id;
  const page = () => ({leaderboardId: requireArg(leaderboardId)});
  const short = useGetLeaderboardRankings(() => requireArg(!isFfa && page()), FORCE_NEW);
  const long = useGetLeaderboardRankings(() => requireArg(isFfa && page()), {
    ...FORCE_NEW,
    pagination: {pageSize: 40},
  });
  const rankings = isFfa ? long : short;

  // Who climbs while the pages are read stands on none of them: then all are read once more, and no more
  // than once, since the total may count players whom no page has.
  const isRead =
    rankings.status === RequestStatus.Loaded &&
    !rankings.hasMoreResults &&
    !rankings.isRevalidating();
  const findMissing = useEffectEvent(() => {
    const {data = [], totalCount = 0} = rankings;
    if (data.length < totalCount) rankings.revalidate(REFETCH_AFTER_CHANGE);
  });
  useEffect(() => {
    if (isRead) findMissing();
  }, [isRead]);

  const loading: LoadingState = {
    // The tables themselves aren't what is listed.
    ...(leaderboardId ? rankings : {...boards, loadMore: undefined}),
    revalidate: combineLoading(boards, rankings).revalidate,
  };
  const groups = boards.data?.map(({leaderboard}) => leaderboard?.leaderboard_name ?? '') ?? [];
  return {loading, rankings: rankings.data, groups, selected, select};
}

const isOverall = ({leaderboard}: RankingsPage) =>
  Boolean(leaderboard?.group && !leaderboard.round);
