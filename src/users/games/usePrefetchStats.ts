import {useEffect, useEffectEvent} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {useAppDispatch} from '#/core/store/hooks';
import {getGameStatsConfig} from '#/stats/data/config/requests';
import {selectGameStatsConfig} from '#/stats/data/config/selectors';
import {getUserGameStats} from '#/stats/data/userStats/requests';
import {selectUserGameStats} from '#/stats/data/userStats/selectors';

/**
 * Fetches the stats for the match counts in the list of games, unless these stats are cached.
 * Fetches one game at a time, because hundreds of games would delay all other requests.
 */
export function usePrefetchStats(userId: string, gameIds: readonly string[]): void {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const fetchMissing = useEffectEvent((gameId: string) => {
    const state = store.getState();
    return Promise.all([
      getOwn(selectGameStatsConfig(state), gameId) || dispatch(getGameStatsConfig({gameId})),
      selectUserGameStats(state, {userId, gameId}) || dispatch(getUserGameStats({userId, gameId})),
    ]);
  });
  const gameIdsKey = gameIds.join();
  useEffect(() => {
    if (!userId || !gameIdsKey) return;
    let isCancelled = false;
    const fetchAll = async () => {
      for (const gameId of gameIdsKey.split(',')) {
        if (isCancelled) return;
        await fetchMissing(gameId);
      }
    };
    void fetchAll();
    return () => {
      isCancelled = true;
    };
  }, [userId, gameIdsKey]);
}
