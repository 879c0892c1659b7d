/*
 * Defines the socket action that brings a championship's live results to the app.
 */
import {createSocketAction} from '#/auth/realtime/socketActions';
import {getChampionshipLiveResultsEvent} from '../championship/events';

export const championshipLiveResults = createSocketAction(
  'championshipResults',
  'championshipLiveResults',
  getChampionshipLiveResultsEvent,
);
