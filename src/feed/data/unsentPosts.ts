import type {Action} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {saveDraft, selectDrafts} from '#/core/memory/drafts';
import type {SendAttempt} from './sendPost';
import type {PostContent} from './types';

/** A post or a comment that the service has not taken, or has never been given. */
export interface UnsentPost extends PostContent {
  requestId: string;
  /** Of a comment. */
  postId?: string;
  /** Where the uploaded picture lies on the phone. */
  pictureUri?: string;
  /** When it was first sent. */
  since?: number;
}

/** Each is a form of its own: several may wait for one composer. */
export const getUnsentDraftKey = (requestId: string) => `unsent ${requestId}` as const;

export const saveUnsentPost = (unsentPost: UnsentPost) =>
  saveDraft(getUnsentDraftKey(unsentPost.requestId), unsentPost);

/** The request of a post or a comment. */
export interface SubmitAction extends Action {
  payload: [PostContent & {id?: string}, SendAttempt?];
  meta: Pick<UnsentPost, 'requestId' | 'pictureUri'>;
}

/** The composers empty themselves before the answer; what fails is kept, to be handed back. */
export function saveSubmittedPost({payload, meta: {requestId, pictureUri}}: SubmitAction) {
  const [{id: postId, body, mentions, references}, attempt] = payload;
  const content = {body, mentions, references};
  return saveUnsentPost({...content, requestId, postId, pictureUri, since: attempt?.firstSentAt});
}

/** The oldest comment on this post; without one, the oldest post. */
export const selectUnsentPost = (state: RootState, postId?: string): UnsentPost | undefined =>
  Object.entries(selectDrafts(state))
    .filter(([draftKey]) => draftKey.startsWith(getUnsentDraftKey('')))
    .map(([, draft]) => draft as UnsentPost)
    .find(unsentPost => unsentPost.postId === postId);
