import type {RootState} from '#/app/rootReducer';
import {useAppSelector} from '#/core/store/hooks';

export interface WithMatchId {
  matchId: string;
}

/** Selects one value of a match, so that the component renders again only if this value changes. */
export const useMatchSelector = <T>(
  select: (state: RootState, args: WithMatchId) => T,
  matchId: string,
): T => useAppSelector(state => select(state, {matchId}));
