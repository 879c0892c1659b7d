import {useAppSelector} from '#/core/store/hooks';
import {selectChampionship} from '#/tournaments/data/championship/selectors';

/** Reads a tournament from the store, without requesting it. */
export const useChampionship = (championshipId: string) =>
  useAppSelector(state => selectChampionship(state, {championshipId}));
