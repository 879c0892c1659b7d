import type {RootState} from '#/app/rootReducer';
import {useAppSelector} from '#/core/store/hooks';

export interface WithMatchId {
  matchId: string;
}

/** Reads one thing of a match, so that a view is drawn again for that alone. */
export const useMatchSelector = <T>(
  select: (state: RootState, args: WithMatchId) => T,
  matchId: string,
): T => useAppSelector(state => select(state, {matchId}));
