import type {Action} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {saveDraft, selectDrafts} from '#/core/memory/drafts';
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

/** Each is a form of its own: several may wait for one composer. */
export const formOf = (requestId: string) => `unsent ${requestId}` as const;

export const keepUnsent = (unsent: Unsent) => saveDraft(formOf(unsent.requestId), unsent);

/** The request of a post or a comment. */
export interface Sending extends Action {
  payload: [Written & {id?: string}, Attempt?];
  meta: Pick<Unsent, 'requestId' | 'pictureUri'>;
}

/** The composers empty themselves before the answer; what fails is kept, to be handed back. */
export function keepSent({payload, meta: {requestId, pictureUri}}: Sending) {
  const [{id: postId, body, mentions, references}, attempt] = payload;
  const written = {body, mentions, references};
  return keepUnsent({...written, requestId, postId, pictureUri, since: attempt?.since});
}

/** The oldest comment on this post; without one, the oldest post. */
export const selectUnsent = (state: RootState, postId?: string): Unsent | undefined =>
  Object.entries(selectDrafts(state))
    .filter(([form]) => form.startsWith(formOf('')))
    .map(([, draft]) => draft as Unsent)
    .find(unsent => unsent.postId === postId);
