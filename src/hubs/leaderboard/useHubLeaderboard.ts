import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {need} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {
  useGetEntityLeaderboards,
  useGetLeaderboardRankings,
  useGetLeaderboardRankingsWithLoadMore,
} from '#/hubs/data/leaderboards/hooks';
import {EntityType} from '#/hubs/data/leaderboards/types';
import {useGetUserLeaderboardRankings} from '#/hubs/data/userRankings/hooks';
import {useOnReturn} from '#/navigation/useOnReturn';
import type {Loading} from '#/ui/loaded/loading';
import {
  type Choice,
  chooseLeaderboard,
  firstChoice,
  makeOptions,
  rankingsQuery,
  seasonQuery,
} from './choices';

const PAGE_SIZE = 20;
/** The match that was just played belongs in it at once. */
const READ = {staleTime: 0};

export type HubLeaderboardState = ReturnType<typeof useHubLeaderboard>;

/** Without a hub it asks for nothing, and forgets what was chosen. */
export function useHubLeaderboard(hubId: string | undefined) {
  const intl = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const [chosen, choose] = useState<Choice>();
  if (chosen && !hubId) choose(undefined);

  const ofHub = () => ({entityId: need(hubId), entityType: EntityType.Hub});
  const boards = useGetEntityLeaderboards(ofHub);
  const record = boards.data;
  const choice = chosen ?? firstChoice(record);
  const query = () => ({params: {...ofHub(), ...need(record && rankingsQuery(choice))}});
  const pages = useGetLeaderboardRankingsWithLoadMore(query, {
    ...READ,
    pagination: {pageSize: PAGE_SIZE},
  });
  // The same request as the list's first: its answer names the leaderboard.
  const firstPage = useGetLeaderboardRankings(() => ({...query(), offset: 0, limit: PAGE_SIZE}));
  const leaderboardId = firstPage.data?.leaderboard?.id;
  const own = useGetUserLeaderboardRankings(
    () => ({
      ...ofHub(),
      ...seasonQuery(choice),
      leaderboardId: need(leaderboardId),
      userId: need(userId),
    }),
    READ,
  );
  // The player may return from a match, which has changed both.
  useOnReturn(options => {
    for (const part of [pages, own]) part.revalidate(options);
  });

  const loading: Loading = {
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
