import {useEffect, useEffectEvent} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {useAppDispatch} from '#/core/store/hooks';
import {getGameStatsConfig} from '#/stats/data/config/requests';
import {selectGameStatsConfig} from '#/stats/data/config/selectors';
import {getUserGameStats} from '#/stats/data/userStats/requests';
import {selectUserGameStats} from '#/stats/data/userStats/selectors';

/** Asks for what the rows of these games need to count matches, unless it is held, however old. */
export function usePrefetchStats(userId: string, gameIds: readonly string[]): void {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const fetchMissing = useEffectEvent(() => {
    const state = store.getState();
    for (const gameId of gameIds) {
      if (!getOwn(selectGameStatsConfig(state), gameId))
        void dispatch(getGameStatsConfig({gameId}));
      if (!selectUserGameStats(state, {userId, gameId}))
        void dispatch(getUserGameStats({userId, gameId}));
    }
  });
  const listed = gameIds.join();
  useEffect(() => {
    if (userId && listed) fetchMissing();
  }, [userId, listed]);
}
