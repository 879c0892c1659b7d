import type {Action} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {saveDraft, selectDrafts} from '#/core/memory/drafts';
import type {SendAttempt} from './sendPost';
import type {PostContent} from './types';

/** A post or comment that couldn't be sent, or that was unfinished when the editor was closed. */
export interface UnsentPost extends PostContent {
  requestId: string;
  /** The ID of the post to which a comment belongs. Undefined if this is a post. */
  postId?: string;
  /** The attached picture's file on this device, for the preview. */
  pictureUri?: string;
  /** When the post was first sent, in server time. Undefined if it was never sent. */
  since?: number;
}

/** Several posts can be unsent at the same time, so each has its own draft key. */
export const getUnsentDraftKey = (requestId: string) => `unsent ${requestId}` as const;

export const saveUnsentPost = (unsentPost: UnsentPost) =>
  saveDraft(getUnsentDraftKey(unsentPost.requestId), unsentPost);

/** The action that sends a new post or comment. */
export interface SubmitAction extends Action {
  payload: [PostContent & {id?: string}, SendAttempt?];
  meta: Pick<UnsentPost, 'requestId' | 'pictureUri'>;
}

/**
 * Creates an action that saves a submitted post as a draft. If sending fails, the post is restored
 * from this draft, because the editor was cleared without waiting for the response.
 */
export function saveSubmittedPostAsDraft({payload, meta: {requestId, pictureUri}}: SubmitAction) {
  const [{id: postId, body, mentions, references}, attempt] = payload;
  const content = {body, mentions, references};
  return saveUnsentPost({...content, requestId, postId, pictureUri, since: attempt?.firstSentAt});
}

/** Returns the oldest unsent comment on a post or, without a `postId`, the oldest unsent post. */
export const selectUnsentPost = (state: RootState, postId?: string): UnsentPost | undefined =>
  Object.entries(selectDrafts(state))
    .filter(([draftKey]) => draftKey.startsWith(getUnsentDraftKey('')))
    .map(([, draft]) => draft as UnsentPost)
    .find(unsentPost => unsentPost.postId === postId);
