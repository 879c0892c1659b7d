import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {
  useGetEntityLeaderboards,
  useGetLeaderboardRankings,
  useGetLeaderboardRankingsWithLoadMore,
} from '#/hubs/data/leaderboards/hooks';
import {EntityType} from '#/hubs/data/leaderboards/types';
import {useGetUserLeaderboardRankings} from '#/hubs/data/userRankings/hooks';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import type {LoadingState} from '#/ui/async/loadingState';
import {
  chooseLeaderboard,
  getInitialSelection,
  getRankingsQuery,
  getSeasonQuery,
  type LeaderboardSelection,
  makeOptions,
} from './leaderboardSelection';

const PAGE_SIZE = 20;
/** The match that was just played belongs in it at once. */
const ALWAYS_REFETCH = {staleTime: 0};

export type HubLeaderboardState = ReturnType<typeof useHubLeaderboard>;

/** Without a hub it asks for nothing, and forgets what was chosen. */
export function useHubLeaderboard(hubId: string | undefined) {
  const intl = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const [userSelection, setUserSelection] = useState<LeaderboardSelection>();
  if (userSelection && !hubId) setUserSelection(undefined);

  const getHubArgs = () => ({entityId: requireArg(hubId), entityType: EntityType.Hub});
  const leaderboardsRequest = useGetEntityLeaderboards(getHubArgs);
  const leaderboards = leaderboardsRequest.data;
  const selection = userSelection ?? getInitialSelection(leaderboards);
  const getRankingsArgs = () => ({
    params: {...getHubArgs(), ...requireArg(leaderboards && getRankingsQuery(selection))},
  });
  const rankingsRequest = useGetLeaderboardRankingsWithLoadMore(getRankingsArgs, {
    ...ALWAYS_REFETCH,
    pagination: {pageSize: PAGE_SIZE},
  });
  // The same request as the list's first: its answer names the leaderboard.
  const firstPageRequest = useGetLeaderboardRankings(() => ({
    ...getRankingsArgs(),
    offset: 0,
    limit: PAGE_SIZE,
  }));
  const leaderboardId = firstPageRequest.data?.leaderboard?.id;
  const userRankingRequest = useGetUserLeaderboardRankings(
    () => ({
      ...getHubArgs(),
      ...getSeasonQuery(selection),
      leaderboardId: requireArg(leaderboardId),
      userId: requireArg(userId),
    }),
    ALWAYS_REFETCH,
  );
  // The player may return from a match, which has changed both.
  useRefetchOnFocus(options => {
    for (const request of [rankingsRequest, userRankingRequest]) request.revalidate(options);
  });

  const loading: LoadingState = {
    ...(leaderboards ? rankingsRequest : leaderboardsRequest),
    revalidate(options) {
      // Its event may have ended meanwhile: the table that is looked at stays.
      if (leaderboards) setUserSelection(selection);
      for (const request of [leaderboardsRequest, rankingsRequest, userRankingRequest])
        request.revalidate(options);
    },
  };
  // Somebody who has moved down between two pages stands on both.
  const rankingsById = new Map(rankingsRequest.data?.map(row => [row.id, row]));
  return {
    loading,
    rankings: hubId ? [...rankingsById.values()] : [],
    ownRanking: userRankingRequest.data,
    options: makeOptions(leaderboards, intl),
    selection,
    isEnabled: Boolean(leaderboards),
    chooseLeaderboard: (value: string) =>
      setUserSelection(chooseLeaderboard(leaderboards ?? {}, value, selection)),
    chooseSeason: (season: string) => setUserSelection({...selection, season}),
  };
}
