import {createAction} from '@reduxjs/toolkit';
import {setOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import {FETCH_EMBED_SUCCESS} from './requests';
import type {EmbedRecord} from './types';

/** What lies behind links, by the link as it was asked for. */
export type Embeds = Record<string, EmbedRecord>;

export const initialState: Embeds = {};

export const embedsReducer = createReducer(initialState, {
  [FETCH_EMBED_SUCCESS]: (state, record: EmbedRecord, {parameters: [{url}]}) => {
    setOwn(state, url, record);
  },
});

export const revealPicture = createAction<string>('UNCOVER_PICTURE');

/** The sensitive pictures that the player has chosen to see: they stay so on every page. */
export const revealedPicturesReducer = createReducer<Record<string, true>>(
  {},
  {[revealPicture.type]: (state, key: string) => setOwn(state, key, true)},
);
