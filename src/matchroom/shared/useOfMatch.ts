import type {RootState} from '#/app/rootReducer';
import {useAppSelector} from '#/core/store/hooks';

export interface MatchProps {
  matchId: string;
}

/** Reads one thing of a match, so that a view is drawn again for that alone. */
export const useOfMatch = <T>(
  select: (state: RootState, args: MatchProps) => T,
  matchId: string,
): T => useAppSelector(state => select(state, {matchId}));
