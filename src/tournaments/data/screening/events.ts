/*
 * Creates the socket action through which updates of a user's screening progress reach the Redux
 * store.
 */
import {getScreeningProgressUpdatedEvent} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

export const screeningProgressUpdated = createSocketAction(
  'championshipScreeningUserProgress',
  'user_screening_progress_updated',
  getScreeningProgressUpdatedEvent,
);
