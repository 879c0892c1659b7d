import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';

export const selectTickets = createSelector(
  [(state: RootState) => state.ticketsV2.entities],
  entities => Object.values(entities),
);

/** Returns a ticket of the match that hasn't been closed yet. */
export const selectMatchActiveTicket = (state: RootState, matchId: string) =>
  selectTickets(state).find(({match, status}) => match?.guid === matchId && status !== 'closed');
