import {createAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createReducer} from '#/core/store/createReducer';
import {createComment, createPost} from './socialActions';
import type {Written} from './types';
import type {Attempt} from './writeOnce';

/** A post or a comment that the service has not taken, or has never been given. */
export interface Unsent extends Written {
  requestId: string;
  /** Of a comment. */
  postId?: string;
  /** Where the uploaded picture lies on the phone. */
  pictureUri?: string;
  /** When it was first sent. */
  since?: number;
}

/** What was being written when its screen was closed. */
export const keepUnsent = createAction<Unsent>('KEEP_UNSENT');
export const forgetUnsent = createAction<string>('FORGET_UNSENT');

interface Meta extends Pick<Unsent, 'requestId' | 'pictureUri'> {
  parameters: [Written & {id?: string}, Attempt?];
}

function keep(state: Unsent[], _: unknown, {requestId, pictureUri, parameters}: Meta): void {
  const [{id: postId, body, mentions, references}, attempt] = parameters;
  state.push({requestId, postId, body, mentions, references, pictureUri, since: attempt?.since});
}

/** The composers empty themselves before the answer; what fails waits here to be handed back. */
export const unsentReducer = createReducer<Unsent[]>([], {
  [createPost.FAILURE]: keep,
  [createComment.FAILURE]: keep,
  [keepUnsent.type]: (state, unsent: Unsent) => [...state, unsent],
  [forgetUnsent.type]: (state, id: string) => state.filter(({requestId}) => requestId !== id),
});

/** The oldest comment on this post; without one, the oldest post. */
export const selectUnsent = (state: RootState, postId?: string): Unsent | undefined =>
  state.unsent.find(unsent => unsent.postId === postId);
