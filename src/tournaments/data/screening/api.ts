import {getUpdateMask} from '#/core/keys';
import zelvanApi from '#/core/rest/zelvanApi';
import {path} from '../championship/api';
import type {ScreeningStep} from './types';

const screenings = zelvanApi.createEndpoint('/screening/v1/screenings');

export interface ByScreening {
  screening_id: string;
}
export interface ByStep extends ByScreening {
  step_id: string;
}
export interface ByProgress {
  screeningId: string;
  userId: string;
}

const COMPLETED = {payload: {completed: true}, update_mask: 'completed'};

const progress = ({screeningId, userId}: ByProgress) =>
  path(screeningId, 'users', userId, 'progress');
const step = ({screening_id, step_id}: ByStep) => path(screening_id, 'steps', step_id);

/** Ids can't be changed, and the service refuses a mask that names one. */
function withoutIds({id: _, ...changes}: Partial<ScreeningStep>) {
  if (!changes.text) return changes;
  const {id: __, ...text} = changes.text;
  return {...changes, text};
}

export const screeningApi = {
  getScreening: ({screening_id, ...params}: ByScreening & Record<string, unknown>) =>
    screenings.get(path(screening_id), {params}),
  enable: ({screening_id, enabled}: ByScreening & {enabled: boolean}) =>
    screenings.patch(path(screening_id, 'enabled'), {payload: {enabled}, update_mask: 'enabled'}),
  createStep: ({screening_id, ...fields}: ByScreening & Omit<ScreeningStep, 'id'>) =>
    screenings.post(path(screening_id, 'steps'), fields),
  editStep(args: ByStep & {changes: Partial<ScreeningStep>}) {
    const payload = withoutIds(args.changes);
    return screenings.patch(step(args), {payload, update_mask: getUpdateMask(payload)});
  },
  orderSteps: ({screening_id, stepIdOrder}: ByScreening & {stepIdOrder: string[]}) =>
    screenings.patch(path(screening_id, 'steps'), {payload: {steps: stepIdOrder}}),
  deleteStep: (args: ByStep) => screenings.delete(step(args)),

  getProgress: (args: ByProgress) => screenings.get(progress(args)),
  refreshProgress: (args: ByProgress) => screenings.post(`${progress(args)}/refresh`),
  createProgress: (args: ByProgress) => screenings.post(progress(args)),
  completeStep: ({screening_id, step_id, user_id}: ByStep & {user_id: string}) =>
    screenings.patch(path(screening_id, 'users', user_id, 'progress', 'steps', step_id), COMPLETED),
  complete: (args: ByProgress) => screenings.patch(progress(args), COMPLETED),
};
