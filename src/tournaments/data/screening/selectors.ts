/*
 * Reads screenings and user progress from the store by `screeningId`. The selectors for a
 * screening and its steps share one lookup and fall back to constants, whereas the check for
 * required steps uses that lookup directly to tell a missing screening from one without steps.
 */
import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector} from '#/core/store/recordStoreHelpers';
import {isStepComplete} from './steps';
import type {Screening, ScreeningStep} from './types';

type WithScreeningId = {screeningId?: string};

/**
 * These fallbacks are shared constants because a new object or array on each call would look like
 * a change to `useSelector` and cause needless renders.
 */
const NO_SCREENING: Partial<Screening> = {};
const NO_STEPS: ScreeningStep[] = [];

export const selectScreeningProgressList = (state: RootState) =>
  state.championshipScreeningUserProgress.entities;
export const selectChampionshipScreeningUserProgress = makeEntitySelector(
  'championshipScreeningUserProgress',
  'screeningId',
);

export const selectChampionshipsScreenings = (state: RootState) =>
  state.championshipScreeningRequirements.entities;

const selectStoredScreening = makeEntitySelector(
  'championshipScreeningRequirements',
  'screeningId',
);

export const selectChampionshipScreening = (
  state: RootState,
  props: WithScreeningId,
): Partial<Screening> => selectStoredScreening(state, props) ?? NO_SCREENING;

export const selectChampionshipScreeningSteps = (state: RootState, props: WithScreeningId) =>
  selectStoredScreening(state, props)?.steps ?? NO_STEPS;

/**
 * Whether the user has completed all required steps. Returns undefined if there is no progress, and
 * false if the steps aren't loaded yet.
 */
export function selectRequiredStepsCompleted(
  state: RootState,
  props: WithScreeningId,
): boolean | undefined {
  const progress = selectChampionshipScreeningUserProgress(state, props);
  if (!progress) return undefined;
  // `every` is true for an empty list, so the first condition is needed to return false while no
  // screening is stored. A stored screening without steps gives true. With a required step a and
  // an optional step b, completing a is enough.
  return (
    selectStoredScreening(state, props) !== undefined &&
    selectChampionshipScreeningSteps(state, props).every(
      ({id, optional}) => optional || isStepComplete(progress, id),
    )
  );
}
