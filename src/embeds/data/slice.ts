import {createAction} from '@reduxjs/toolkit';
import {setOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import {FETCH_EMBED_SUCCESS} from './requests';
import type {EmbedRecord} from './types';

/**
 * The metadata of each link. The key is the requested URL, which can differ from the `url` field.
 */
export type Embeds = Record<string, EmbedRecord>;

export const initialState: Embeds = {};

export const embedsReducer = createReducer(initialState, {
  [FETCH_EMBED_SUCCESS]: (state, record: EmbedRecord, {parameters: [{url}]}) => {
    setOwn(state, url, record);
  },
});

export const revealPicture = createAction<string>('REVEAL_PICTURE');

/** The sensitive images that the player has revealed, so that they stay visible on every screen. */
export const revealedPicturesReducer = createReducer<Record<string, true>>(
  {},
  {[revealPicture.type]: (state, key: string) => setOwn(state, key, true)},
);
