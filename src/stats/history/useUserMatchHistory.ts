import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {EntityType} from '#/matchmaking/data/match/types';
import {makeSelectCurrentUserLiveUserMatches} from '#/matchmaking/data/userMatches/currentUserSelectors';
import {
  useGetMatchHistory,
  useGetMatchHistoryByCompetition,
  useGetMatchHistoryByGameIds,
} from '#/stats/data/history/hooks';
import {useRefetchOnChange} from '#/ui/async/useRefetchOnChange';

const selectLiveMatches = makeSelectCurrentUserLiveUserMatches();

interface Options {
  /** The player's own unless given. */
  userId?: string;
  gameIds?: readonly string[];
  /** A tournament's; it goes before `gameIds`. */
  competitionId?: string;
  pageSize?: number;
  initialPage?: number;
  revalidateOnAppStateChange?: boolean;
  revalidateOnLiveMatchEnd?: boolean;
}

/** Somebody's past matches, page by page, the latest first. */
export function useUserMatchHistory({
  userId: given,
  gameIds,
  competitionId,
  pageSize = 20,
  initialPage = 0,
  revalidateOnAppStateChange = true,
  revalidateOnLiveMatchEnd = true,
}: Options = {}) {
  const ownId = useAppSelector(selectCurrentUserId);
  const userId = given ?? ownId;
  const games = competitionId ? undefined : gameIds;
  const isOwn = userId === ownId;
  // The player may have ended a match since the last visit.
  const options = {pagination: {pageSize, initialPage}, staleTime: isOwn ? 0 : undefined};

  // Two of the three are idle.
  const ofCompetition = useGetMatchHistoryByCompetition(
    () => ({
      userId: requireArg(userId),
      id: requireArg(competitionId),
      type: EntityType.Championship,
    }),
    options,
  );
  const ofGames = useGetMatchHistoryByGameIds(
    () => ({userId: requireArg(userId), gameIds: requireArg(games)}),
    options,
  );
  const ofAll = useGetMatchHistory(
    () => ({userId: requireArg(!competitionId && !games && userId)}),
    options,
  );
  const history = competitionId ? ofCompetition : games ? ofGames : ofAll;

  const isRevalidating = history.isRevalidating();
  useBackgroundRefetch(request => revalidateOnAppStateChange && history.revalidate(request));

  const isFollowed = revalidateOnLiveMatchEnd && isOwn;
  const liveCount = useAppSelector(state => (isFollowed && selectLiveMatches(state)?.length) || 0);
  useRefetchOnChange(liveCount, history);

  return {...history, isRevalidating};
}
