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
  getInitialChoice,
  type LeaderboardSelection,
  makeOptions,
  rankingsQuery,
  seasonQuery,
} from './choices';

const PAGE_SIZE = 20;
/** The match that was just played belongs in it at once. */
const ALWAYS_REFETCH = {staleTime: 0};

export type HubLeaderboardState = ReturnType<typeof useHubLeaderboard>;

/** Without a hub it asks for nothing, and forgets what was chosen. */
export function useHubLeaderboard(hubId: string | undefined) {
  const intl = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const [chosen, choose] = useState<LeaderboardSelection>();
  if (chosen && !hubId) choose(undefined);

  const ofHub = () => ({entityId: requireArg(hubId), entityType: EntityType.Hub});
  const boards = useGetEntityLeaderboards(ofHub);
  const record = boards.data;
  const choice = chosen ?? getInitialChoice(record);
  const query = () => ({params: {...ofHub(), ...requireArg(record && rankingsQuery(choice))}});
  const pages = useGetLeaderboardRankingsWithLoadMore(query, {
    ...ALWAYS_REFETCH,
    pagination: {pageSize: PAGE_SIZE},
  });
  // The same request as the list's first: its answer names the leaderboard.
  const firstPage = useGetLeaderboardRankings(() => ({...query(), offset: 0, limit: PAGE_SIZE}));
  const leaderboardId = firstPage.data?.leaderboard?.id;
  const own = useGetUserLeaderboardRankings(
    () => ({
      ...ofHub(),
      ...seasonQuery(choice),
      leaderboardId: requireArg(leaderboardId),
      userId: requireArg(userId),
    }),
    ALWAYS_REFETCH,
  );
  // The player may return from a match, which has changed both.
  useRefetchOnFocus(options => {
    for (const part of [pages, own]) part.revalidate(options);
  });

  const loading: LoadingState = {
    ...(record ? pages : boards),
    revalidate(options) {
      // Its event may have ended meanwhile: the table that is looked at stays.
      if (record) choose(choice);
      for (const part of [boards, pages, own]) part.revalidate(options);
    },
  };
  // Somebody who has moved down between two pages stands on both.
  const byId = new Map(pages.data?.map(row => [row.id, row]));
  return {
    loading,
    rankings: hubId ? [...byId.values()] : [],
    ownRanking: own.data,
    options: makeOptions(record, intl),
    choice,
    canChoose: Boolean(record),
    chooseLeaderboard: (value: string) => choose(chooseLeaderboard(record ?? {}, value, choice)),
    chooseSeason: (season: string) => choose({...choice, season}),
  };
}
