import {createAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';
import {clientTimeNow} from '#/core/time/clock';

interface PromptTimes {
  /** When the survey about leaving a tournament was last shown, by championship id. */
  leaveTournamentFeedback?: Record<string, number>;
  /** When the player last voted for missions in a game, by game id. */
  voteEventMission?: Record<string, number>;
}

export const voteEventMission = createAction(
  'voteEventMission',
  ({currentGame}: {currentGame: string}) => ({payload: currentGame}),
);
export const cacheFeedbackModal = createAction(
  'cacheFeedbackModal',
  ({championshipId}: {championshipId: string}) => ({payload: championshipId}),
);

/**
 * Stores when the player last saw or answered a prompt, so that the app doesn't show it too often.
 */
export const cacheComponents = createDomain(
  'cacheComponents',
  createSingletonState<PromptTimes>({leaveTournamentFeedback: {}, voteEventMission: {}}),
  {disableDefaultFailureHandler: true},
)
  .addCase(voteEventMission, ({entity}, {payload: gameId}) => {
    entity.voteEventMission = {...entity.voteEventMission, [gameId]: clientTimeNow()};
  })
  .addCase(cacheFeedbackModal, ({entity}, {payload: championshipId}) => {
    entity.leaveTournamentFeedback = {
      ...entity.leaveTournamentFeedback,
      [championshipId]: clientTimeNow(),
    };
  });

export const selectHasTournamentFeedbackAsked = (
  state: RootState,
  {championshipId}: {championshipId: string},
) => getOwn(state.cacheComponents.entity.leaveTournamentFeedback, championshipId);

export const selectHasVotedMission = (state: RootState, {currentGame}: {currentGame: string}) =>
  getOwn(state.cacheComponents.entity.voteEventMission, currentGame);
