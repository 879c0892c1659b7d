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
  userId: requestedUserId,
  gameIds,
  competitionId,
  pageSize = 20,
  initialPage = 0,
  revalidateOnAppStateChange = true,
  revalidateOnLiveMatchEnd = true,
}: Options = {}) {
  const currentUserId = useAppSelector(selectCurrentUserId);
  const userId = requestedUserId ?? currentUserId;
  const filteredGameIds = competitionId ? undefined : gameIds;
  const isCurrentUser = userId === currentUserId;
  // The player may have ended a match since the last visit.
  const options = {pagination: {pageSize, initialPage}, staleTime: isCurrentUser ? 0 : undefined};

  // Two of the three are idle.
  const competitionHistory = useGetMatchHistoryByCompetition(
    () => ({
      userId: requireArg(userId),
      id: requireArg(competitionId),
      type: EntityType.Championship,
    }),
    options,
  );
  const gamesHistory = useGetMatchHistoryByGameIds(
    () => ({userId: requireArg(userId), gameIds: requireArg(filteredGameIds)}),
    options,
  );
  const fullHistory = useGetMatchHistory(
    () => ({userId: requireArg(!competitionId && !filteredGameIds && userId)}),
    options,
  );
  const history = competitionId ? competitionHistory : filteredGameIds ? gamesHistory : fullHistory;

  const isRevalidating = history.isRevalidating();
  useBackgroundRefetch(request => revalidateOnAppStateChange && history.revalidate(request));

  const shouldFollowLiveMatches = revalidateOnLiveMatchEnd && isCurrentUser;
  const liveMatchCount = useAppSelector(
    state => (shouldFollowLiveMatches && selectLiveMatches(state)?.length) || 0,
  );
  useRefetchOnChange(liveMatchCount, history);

  return {...history, isRevalidating};
}
