import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {useOnResume} from '#/core/device/useOnResume';
import {RequestStatus, useApiModule} from '#/core/legacyRequests/useApiModule';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {
  combineRequests,
  type LoadingState,
  refetch,
  treatNotFoundAsEmpty,
} from '#/ui/async/loadingState';
import {useGetUser} from '#/users/data/user/hooks';
import {selectNickname} from '#/users/data/user/selectors';
import {useGetGameStatsConfig} from '../data/config/hooks';
import {fetchMatchHistoryUserStatsRequest} from '../data/legacyRequests';
import {useGetUserGameStats} from '../data/userStats/hooks';
import {selectMatchCountNumber} from '../data/userStats/selectors';
import {useStatSeries} from './useStatSeries';

const MATCH_RANGES = [30, 100];

/** How many of the latest matches to show. */
export type MatchRange = number | 'all';

function useMatchCount(id: string | undefined, gameId: string) {
  const request = useGetUserGameStats(() => ({userId: skipIfMissing(id), gameId}));
  return [useAppSelector(state => selectMatchCountNumber(state, {id, gameId})), request] as const;
}

/**
 * Returns the ranges that users can choose. A range of 30 or 100 matches is only offered if one of
 * the players has that many. The selection is reset when the number of matches changes.
 */
function useMatchRanges(matchCounts: (number | undefined)[]) {
  const maxCount = Math.max(...matchCounts.map(count => count ?? 0));
  const ranges: MatchRange[] = [...MATCH_RANGES.filter(range => range <= maxCount), 'all'];
  const countsKey = matchCounts.join();
  const [choice, setChoice] = useState<{countsKey: string; range: MatchRange}>();
  if (choice && choice.countsKey !== countsKey) setChoice(undefined);
  return {
    ranges,
    range: choice?.range ?? ranges[0] ?? 'all',
    selectRange: (range: MatchRange) => setChoice({countsKey, range}),
  };
}

type StatRef = {gameId: string; statId: string};

interface LatestMatches {
  id: string | undefined;
  gameId: string;
  /** How many matches are needed. */
  size: number | undefined;
  /** Whether the store has fewer matches than needed. */
  isIncomplete: boolean;
}

/** Loads a player's latest matches if the store doesn't have enough of them. */
function useLoadLatestMatches({id, gameId, size, isIncomplete}: LatestMatches): LoadingState {
  // Request each combination of player and `size` only once. If the service has fewer matches than
  // needed, `isIncomplete` stays true, and the same request would be repeated endlessly.
  const requestedKeys = useRef(new Set<string>());
  const [sendRequest, status, error] = useApiModule(fetchMatchHistoryUserStatsRequest);
  const revalidate = () => id && size && sendRequest(id, {gameId, size, page: 0});
  const requestOnce = useEffectEvent((key: string) => {
    if (!requestedKeys.current.has(key)) revalidate();
    requestedKeys.current.add(key);
  });
  // After a failure, allow a new request if the user selects the same range or player again.
  useEffect(() => {
    if (error) requestedKeys.current.clear();
  }, [error]);
  const shouldLoad = Boolean(id && size && isIncomplete);
  useEffect(() => {
    if (shouldLoad) requestOnce(`${id}/${size}`);
  }, [id, size, shouldLoad]);

  return treatNotFoundAsEmpty({
    isLoading: shouldLoad && status === RequestStatus.Requesting,
    error: shouldLoad ? error : undefined,
    revalidate,
  });
}

/**
 * Loads a player's nickname and latest values for the graph. The second item of the result is the
 * loading state.
 */
function usePlayerLine(
  id: string | undefined,
  matchCount: number | undefined,
  range: MatchRange,
  {gameId, statId}: StatRef,
) {
  useGetUser(() => ({userId: skipIfMissing(id)}));
  const nickname = useAppSelector(state => selectNickname(state, {userId: id}));
  const storedSeries = useStatSeries(id, gameId, statId);
  const size = range === 'all' ? matchCount : range;
  const isIncomplete = !storedSeries || storedSeries.length < Math.min(size ?? 0, matchCount ?? 0);
  const request = useLoadLatestMatches({id, gameId, size, isIncomplete});
  return [{nickname, data: storedSeries?.slice(size ? -size : 0) ?? []}, request] as const;
}

/**
 * Loads the values of one stat over a player's latest matches. If `comparedId` is set, also loads
 * the values of a second player for comparison.
 */
export function usePerformanceGraph(id: string, comparedId: string | undefined, stat: StatRef) {
  // Load the configuration, because only the configuration tells which stat contains the number of
  // matches.
  const config = useGetGameStatsConfig({gameId: stat.gameId});
  const [matchCount, countRequest] = useMatchCount(id, stat.gameId);
  const [comparedMatchCount, comparedCountRequest] = useMatchCount(comparedId, stat.gameId);
  const selection = useMatchRanges([matchCount, comparedMatchCount]);
  const [ownLine, ownLineRequest] = usePlayerLine(id, matchCount, selection.range, stat);
  const [comparedLine, comparedLineRequest] = usePlayerLine(
    comparedId,
    comparedMatchCount,
    selection.range,
    stat,
  );
  // Retry failed requests for the compared player after a reconnect. Their errors aren't shown, so
  // nothing else would retry them.
  useOnResume(() => {
    for (const request of [treatNotFoundAsEmpty(comparedCountRequest), comparedLineRequest])
      if (request.error) refetch(request);
  });
  // If the number of matches is already cached, don't wait for the requests that load it.
  const requiredRequests =
    matchCount === undefined ? [config, countRequest].map(treatNotFoundAsEmpty) : [];
  const ownRequest = combineRequests(...requiredRequests, ownLineRequest);
  return {
    ...selection,
    ownLine,
    // Hide the compared player's line if a request for it failed. Otherwise, users couldn't tell
    // that the line is incomplete.
    compared: comparedLineRequest.error ? {...comparedLine, data: []} : comparedLine,
    request: {...combineRequests(ownRequest, comparedLineRequest), error: ownRequest.error},
  };
}
