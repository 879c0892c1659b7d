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

const STEPS = [30, 100];

/** So many of the latest matches. */
export type Range = number | 'all';

function useMatchCount(id: string | undefined, gameId: string) {
  const loading = useGetUserGameStats(() => ({userId: requireArg(id), gameId}));
  return [useAppSelector(state => selectMatchCountNumber(state, {id, gameId})), loading] as const;
}

/** The ranges that the players have matches for. A choice holds until a count changes. */
function useRanges(counts: (number | undefined)[]) {
  const most = Math.max(...counts.map(count => count ?? 0));
  const ranges: Range[] = [...STEPS.filter(step => step <= most), 'all'];
  const basis = counts.join();
  const [choice, setChoice] = useState<{basis: string; range: Range}>();
  if (choice && choice.basis !== basis) setChoice(undefined);
  return {
    ranges,
    range: choice?.range ?? ranges[0] ?? 'all',
    choose: (range: Range) => setChoice({basis, range}),
  };
}

type Stat = {gameId: string; statId: string};

function useLine(
  id: string | undefined,
  count: number | undefined,
  range: Range,
  {gameId, statId}: Stat,
) {
  useGetUser(() => ({userId: requireArg(id)}));
  const nickname = useAppSelector(state => selectNickname(state, {userId: id}));
  const held = useStatSeries(id, gameId, statId);
  const size = range === 'all' ? count : range;
  const isShort = !held || held.length < Math.min(size ?? 0, count ?? 0);

  // Once for each player and size: the service may have fewer records than it counts.
  const asked = useRef(new Set<string>());
  const [send, status, error] = useApiModule(fetchMatchHistoryUserStatsRequest);
  const revalidate = () => id && size && send(id, {gameId, size, page: 0});
  const ask = useEffectEvent((key: string) => {
    if (!asked.current.has(key)) revalidate();
    asked.current.add(key);
  });
  // After a failure, choosing that range or player anew asks again.
  useEffect(() => {
    if (error) asked.current.clear();
  }, [error]);
  const isMissing = Boolean(id && size && isShort);
  useEffect(() => {
    if (isMissing) ask(`${id}/${size}`);
  }, [id, size, isMissing]);

  const loading: LoadingState = {
    isLoading: isMissing && status === RequestStatus.Requesting,
    error: isMissing ? error : undefined,
    revalidate,
  };
  return [
    {nickname, data: held?.slice(size ? -size : 0) ?? []},
    treatNotFoundAsEmpty(loading),
  ] as const;
}

export function usePerformanceGraph(id: string, comparedId: string | undefined, stat: Stat) {
  // It names the stat that counts the matches.
  const config = useGetGameStatsConfig({gameId: stat.gameId});
  const [count, counting] = useMatchCount(id, stat.gameId);
  const [comparedCount, comparedCounting] = useMatchCount(comparedId, stat.gameId);
  const selection = useRanges([count, comparedCount]);
  const [own, ownLoading] = useLine(id, count, selection.range, stat);
  const [compared, comparedLoading] = useLine(comparedId, comparedCount, selection.range, stat);
  // Only a failure that is shown is asked for again by itself.
  useOnResume(() => {
    for (const part of [treatNotFoundAsEmpty(comparedCounting), comparedLoading])
      if (part.error) refetch(part);
  });
  const basics = count === undefined ? [config, counting].map(treatNotFoundAsEmpty) : [];
  const loading = combineLoading(...basics, ownLoading);
  return {
    ...selection,
    own,
    // Without the other player's line one's own still stands. A part would pass for the whole.
    compared: comparedLoading.error ? {...compared, data: []} : compared,
    loading: {...combineLoading(loading, comparedLoading), error: loading.error},
  };
}
