/*
 * Finds the user's progress in a tournament's screening in two stages: the tournament's ID gives
 * the screening's ID, which in turn selects the progress.
 */
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {selectScreeningId} from '#/tournaments/data/championship/selectors';
import {selectChampionshipScreeningUserProgress} from '#/tournaments/data/screening/selectors';

/** Reads a tournament's screening from the store, without requesting it. */
export function useScreening(championshipId: string) {
  const userId = useAppSelector(selectCurrentUserId);
  const screeningId = useAppSelector(state => selectScreeningId(state, {championshipId}));
  // The screening's ID can be missing while the tournament isn't in the store, so callers must
  // expect no progress.
  const progress = useAppSelector(state =>
    selectChampionshipScreeningUserProgress(state, {screeningId}),
  );
  return {userId, screeningId, progress};
}
