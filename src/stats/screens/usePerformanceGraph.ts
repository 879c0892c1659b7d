import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {useOnResume} from '#/core/device/useOnResume';
import {RequestStatus, useApiModule} from '#/core/legacyRequests/useApiModule';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {
  combineLoading,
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

/** So many of the latest matches. */
export type MatchRange = number | 'all';

function useMatchCount(id: string | undefined, gameId: string) {
  const loading = useGetUserGameStats(() => ({userId: requireArg(id), gameId}));
  return [useAppSelector(state => selectMatchCountNumber(state, {id, gameId})), loading] as const;
}

/** The ranges that the players have matches for. A choice holds until a count changes. */
function useMatchRanges(counts: (number | undefined)[]) {
  const maxCount = Math.max(...counts.map(count => count ?? 0));
  const ranges: MatchRange[] = [...MATCH_RANGES.filter(step => step <= maxCount), 'all'];
  const countsKey = counts.join();
  const [choice, setChoice] = useState<{countsKey: string; range: MatchRange}>();
  if (choice && choice.countsKey !== countsKey) setChoice(undefined);
  return {
    ranges,
    range: choice?.range ?? ranges[0] ?? 'all',
    selectRange: (range: MatchRange) => setChoice({countsKey, range}),
  };
}

type StatRef = {gameId: string; statId: string};

function usePlayerLine(
  id: string | undefined,
  count: number | undefined,
  range: MatchRange,
  {gameId, statId}: StatRef,
) {
  useGetUser(() => ({userId: requireArg(id)}));
  const nickname = useAppSelector(state => selectNickname(state, {userId: id}));
  const storedSeries = useStatSeries(id, gameId, statId);
  const size = range === 'all' ? count : range;
  const isIncomplete = !storedSeries || storedSeries.length < Math.min(size ?? 0, count ?? 0);

  // Once for each player and size: the service may have fewer records than it counts.
  const requestedKeys = useRef(new Set<string>());
  const [sendRequest, status, error] = useApiModule(fetchMatchHistoryUserStatsRequest);
  const revalidate = () => id && size && sendRequest(id, {gameId, size, page: 0});
  const requestOnce = useEffectEvent((key: string) => {
    if (!requestedKeys.current.has(key)) revalidate();
    requestedKeys.current.add(key);
  });
  // After a failure, choosing that range or player anew asks again.
  useEffect(() => {
    if (error) requestedKeys.current.clear();
  }, [error]);
  const isMissing = Boolean(id && size && isIncomplete);
  useEffect(() => {
    if (isMissing) requestOnce(`${id}/${size}`);
  }, [id, size, isMissing]);

  const loading: LoadingState = {
    isLoading: isMissing && status === RequestStatus.Requesting,
    error: isMissing ? error : undefined,
    revalidate,
  };
  return [
    {nickname, data: storedSeries?.slice(size ? -size : 0) ?? []},
    treatNotFoundAsEmpty(loading),
  ] as const;
}

export function usePerformanceGraph(id: string, comparedId: string | undefined, stat: StatRef) {
  // It names the stat that counts the matches.
  const config = useGetGameStatsConfig({gameId: stat.gameId});
  const [count, countLoading] = useMatchCount(id, stat.gameId);
  const [comparedCount, comparedCountLoading] = useMatchCount(comparedId, stat.gameId);
  const selection = useMatchRanges([count, comparedCount]);
  const [ownLine, ownLineLoading] = usePlayerLine(id, count, selection.range, stat);
  const [comparedLine, comparedLineLoading] = usePlayerLine(
    comparedId,
    comparedCount,
    selection.range,
    stat,
  );
  // Only a failure that is shown is asked for again by itself.
  useOnResume(() => {
    for (const loadingPart of [treatNotFoundAsEmpty(comparedCountLoading), comparedLineLoading])
      if (loadingPart.error) refetch(loadingPart);
  });
  const requiredLoading =
    count === undefined ? [config, countLoading].map(treatNotFoundAsEmpty) : [];
  const loading = combineLoading(...requiredLoading, ownLineLoading);
  return {
    ...selection,
    ownLine,
    // Without the other player's line one's own still stands. A part would pass for the whole.
    compared: comparedLineLoading.error ? {...comparedLine, data: []} : comparedLine,
    loading: {...combineLoading(loading, comparedLineLoading), error: loading.error},
  };
}
