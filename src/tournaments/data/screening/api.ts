/*
 * Wraps the screening endpoints for reading and enabling a screening, managing its steps, and
 * tracking a user's progress through them. The patches wrap their data in `payload`, and all
 * except the reordering of steps also name the changed fields in `update_mask`. Two path helpers
 * keep the calls that concern the same step or the same progress on one path.
 */
import {getUpdateMask} from '#/core/keys';
import zelvanApi from '#/core/rest/zelvanApi';
import {buildPath} from '../championship/api';
import type {ScreeningStep} from './types';

const screenings = zelvanApi.createEndpoint('/screening/v1/screenings');

export interface WithScreeningId {
  screening_id: string;
}
export interface ScreeningStepArgs extends WithScreeningId {
  step_id: string;
}
/**
 * These names are in camel case, unlike those of the step arguments, so a reducer reads
 * `screeningId` from some requests and `screening_id` from others.
 */
export interface ScreeningProgressArgs {
  screeningId: string;
  userId: string;
}

/**
 * Shared by the completion of a single step and of the whole screening, which differ only in their
 * path.
 */
const COMPLETED = {payload: {completed: true}, update_mask: 'completed'};

const getProgressPath = ({screeningId, userId}: ScreeningProgressArgs) =>
  buildPath(screeningId, 'users', userId, 'progress');
const getStepPath = ({screening_id, step_id}: ScreeningStepArgs) =>
  buildPath(screening_id, 'steps', step_id);

/**
 * Removes the ID of the step and the ID of its text. The server rejects a change that contains an
 * ID.
 */
function omitIds({id: _, ...changes}: Partial<ScreeningStep>) {
  // Without a text there is no nested ID to remove, and destructuring null or undefined would
  // throw an error.
  if (!changes.text) return changes;
  // Copies the text instead of deleting its ID, so the caller's object stays unchanged. `{id,
  // text: {id, ...rest}}` ends up as `{text: rest}`.
  const {id: __, ...text} = changes.text;
  return {...changes, text};
}

export const screeningApi = {
  // Everything passed besides the ID is sent as query parameters.
  getScreening: ({screening_id, ...params}: WithScreeningId & Record<string, unknown>) =>
    screenings.get(buildPath(screening_id), {params}),
  enable: ({screening_id, enabled}: WithScreeningId & {enabled: boolean}) =>
    screenings.patch(buildPath(screening_id, 'enabled'), {
      payload: {enabled},
      update_mask: 'enabled',
    }),
  createStep: ({screening_id, ...fields}: WithScreeningId & Omit<ScreeningStep, 'id'>) =>
    screenings.post(buildPath(screening_id, 'steps'), fields),
  editStep(args: ScreeningStepArgs & {changes: Partial<ScreeningStep>}) {
    const payload = omitIds(args.changes);
    // The mask is derived from the payload after the IDs have been removed. Derived from
    // `args.changes`, it could name an ID that the payload doesn't contain.
    return screenings.patch(getStepPath(args), {payload, update_mask: getUpdateMask(payload)});
  },
  // Sends the step IDs in their new order, without the other fields of the steps.
  orderSteps: ({screening_id, stepIdOrder}: WithScreeningId & {stepIdOrder: string[]}) =>
    screenings.patch(buildPath(screening_id, 'steps'), {payload: {steps: stepIdOrder}}),
  deleteStep: (args: ScreeningStepArgs) => screenings.delete(getStepPath(args)),

  getProgress: (args: ScreeningProgressArgs) => screenings.get(getProgressPath(args)),
  refreshProgress: (args: ScreeningProgressArgs) =>
    screenings.post(`${getProgressPath(args)}/refresh`),
  createProgress: (args: ScreeningProgressArgs) => screenings.post(getProgressPath(args)),
  completeStep: ({screening_id, step_id, user_id}: ScreeningStepArgs & {user_id: string}) =>
    screenings.patch(
      buildPath(screening_id, 'users', user_id, 'progress', 'steps', step_id),
      COMPLETED,
    ),
  complete: (args: ScreeningProgressArgs) => screenings.patch(getProgressPath(args), COMPLETED),
};
