import {createAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';
import {clientTimeNow} from '#/core/time/clock';

interface PromptTimes {
  /** When the survey after leaving a tournament was shown, by championship. */
  leaveTournamentFeedback?: Record<string, number>;
  /** When the player asked for missions, by game. */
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

/** When the player last met a prompt that must not come too often, in epoch milliseconds. */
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
