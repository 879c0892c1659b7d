import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import type {RequestOptions} from '#/core/requests/types';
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
/** Always refetch the rankings, because the player might just have finished a match. */
const ALWAYS_REFETCH = {staleTime: 0};

export type HubLeaderboardState = ReturnType<typeof useHubLeaderboard>;

/**
 * Loads a hub's leaderboards and the rankings of the selected one. Without a `hubId`, the hook
 * sends no requests and resets the selection.
 */
export function useHubLeaderboard(hubId: string | undefined) {
  const intl = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const [userSelection, setUserSelection] = useState<LeaderboardSelection>();
  if (userSelection && !hubId) setUserSelection(undefined);

  const getHubArgs = () => ({entityId: skipIfMissing(hubId), entityType: EntityType.Hub});
  const leaderboardsRequest = useGetEntityLeaderboards(getHubArgs);
  const leaderboards = leaderboardsRequest.data;
  const selection = userSelection ?? getInitialSelection(leaderboards);
  const getRankingsArgs = () => ({
    params: {...getHubArgs(), ...skipIfMissing(leaderboards && getRankingsQuery(selection))},
  });
  const rankingsRequest = useGetLeaderboardRankingsWithLoadMore(getRankingsArgs, {
    ...ALWAYS_REFETCH,
    pagination: {pageSize: PAGE_SIZE},
  });
  // Get the leaderboard's id from the first page of rankings. This doesn't send another request,
  // because the hook above already loads the same page.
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
      leaderboardId: skipIfMissing(leaderboardId),
      userId: skipIfMissing(userId),
    }),
    ALWAYS_REFETCH,
  );
  function refetchLeaderboards(options?: RequestOptions) {
    // Keep the current leaderboard selected. Without this, the refetch would switch to another
    // leaderboard if the shown event or season has ended.
    if (leaderboards) setUserSelection(selection);
    leaderboardsRequest.revalidate(options);
  }
  // A new season might have started while the app was in the background.
  useBackgroundRefetch(refetchLeaderboards);

  const request: LoadingState = {
    ...(leaderboards ? rankingsRequest : leaderboardsRequest),
    revalidate(options) {
      refetchLeaderboards(options);
      rankingsRequest.revalidate(options);
      userRankingRequest.revalidate(options);
    },
  };
  // Refetch everything when the player returns from another screen, because a match might have
  // changed the rankings.
  useRefetchOnFocus(request.revalidate);

  // Remove duplicates. If a player drops in the ranking after a page was loaded, the next page can
  // contain the same player again.
  const rankingsById = new Map(rankingsRequest.data?.map(row => [row.id, row]));
  return {
    request,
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
