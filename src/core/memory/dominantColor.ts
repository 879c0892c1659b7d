/*
 * Stores one color for each picture, so that `selectDominantColor` can return what an earlier
 * `setDominantColor` saved for the same source.
 */
import {createAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn, setOwn} from '#/core/records';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';

export const setDominantColor = createAction('dominantColor', (source: string, color: string) => ({
  payload: {source, color},
}));

/** The dominant colors of pictures by URL. They are cached, because computing them is slow. */
export const dominantColor = createDomain('dominantColor', createEntitiesState<string>(), {
  disableDefaultFailureHandler: true,
}).addCase(setDominantColor, (state, {payload: {source, color}}) => {
  setOwn(state.entities, source, color);
});

/**
 * The source is optional, so a component can call this before it has a picture.
 */
export const selectDominantColor = (state: RootState, {source}: {source?: string}) =>
  getOwn(state.dominantColor.entities, source);
