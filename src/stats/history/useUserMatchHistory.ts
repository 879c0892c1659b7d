import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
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
  /** Defaults to the current user. */
  userId?: string;
  gameIds?: readonly string[];
  /** The id of a tournament. If it is set, `gameIds` are ignored. */
  competitionId?: string;
  pageSize?: number;
  initialPage?: number;
  revalidateOnAppStateChange?: boolean;
  revalidateOnLiveMatchEnd?: boolean;
}

/** Loads the pages of a user's match history, latest matches first. */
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
  // Always refetch the current user's history, because a match might have ended in the meantime.
  const options = {pagination: {pageSize, initialPage}, staleTime: isCurrentUser ? 0 : undefined};

  // Only one of these three hooks sends requests, because the other two lack an argument.
  const competitionHistory = useGetMatchHistoryByCompetition(
    () => ({
      userId: skipIfMissing(userId),
      id: skipIfMissing(competitionId),
      type: EntityType.Championship,
    }),
    options,
  );
  const gamesHistory = useGetMatchHistoryByGameIds(
    () => ({userId: skipIfMissing(userId), gameIds: skipIfMissing(filteredGameIds)}),
    options,
  );
  const fullHistory = useGetMatchHistory(
    () => ({userId: skipIfMissing(!competitionId && !filteredGameIds && userId)}),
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
