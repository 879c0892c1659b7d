import {useAppSelector} from '#/core/store/hooks';
import {selectChampionship} from '#/tournaments/data/championship/selectors';

/** What the screen's loader holds: this asks for nothing. */
export const useChampionship = (championshipId: string) =>
  useAppSelector(state => selectChampionship(state, {championshipId}));
