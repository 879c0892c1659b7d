import {isClientError} from '#/core/rest/errors';
import {getSessionNumber} from '#/core/store/session';
import * as api from './api';
import type {NewComment, NewPost, PostResponse, PostsResponse, ProfileRef} from './types';

/** An attempt to send a post or comment. It can be a retry after a failed attempt. */
export interface SendAttempt {
  /** When this text was first sent, in server time. */
  firstSentAt: number;
  /**
   * Whether an earlier attempt failed. If so, first check whether the server has created the post
   * anyway.
   */
  isRetry?: boolean;
}

interface SendOptions {
  author: ProfileRef;
  body: string;
  send(): Promise<{data: PostResponse}>;
  /**
   * Loads recent posts or comments, to check whether the server has already created the sent item.
   */
  fetchRecent(since: number): Promise<{data: PostsResponse}>;
}

/** Disables automatic retries. They would delay the error message while the player is waiting. */
const WITHOUT_RETRIES = {retries: 0};

/**
 * Sends a post or comment without creating it twice. If a response was lost, the server might have
 * created the post anyway. Therefore, look for the post before sending it again and before
 * reporting an error.
 */
async function sendWithoutDuplicate(
  {author, body, send, fetchRecent}: SendOptions,
  attempt?: SendAttempt,
) {
  if (!attempt) return send();
  const session = getSessionNumber();
  const {firstSentAt, isRetry} = attempt;
  const isSentItem = ({creator, profile, created_at = 0, ...item}: PostResponse) =>
    (creator ?? profile)?.id === author.id && item.body === body && created_at > firstSentAt;
  const findSentItem = () =>
    fetchRecent(firstSentAt).then(
      ({data}) => data.results?.find(isSentItem),
      () => undefined,
    );

  const earlierItem = isRetry && (await findSentItem());
  if (earlierItem) return {data: earlierItem};
  // After a sign-out, the text would be sent with the login of the next user.
  if (session !== getSessionNumber()) throw new Error('The author has signed out');
  try {
    return await send();
  } catch (error) {
    const storedItem = !isClientError(error) && (await findSentItem());
    if (storedItem) return {data: storedItem};
    throw error;
  }
}

export function sendPost(post: NewPost, attempt?: SendAttempt) {
  const {profile: author, body} = post;
  const fetchRecent = () =>
    api.getPosts({profile_id: author.id, profile_type: author.type}, WITHOUT_RETRIES);
  return sendWithoutDuplicate(
    {author, body, fetchRecent, send: () => api.createPost(post)},
    attempt,
  );
}

export function sendComment(comment: NewComment, attempt?: SendAttempt) {
  const {id: postId, creator: author, body} = comment;
  const fetchRecent = (since: number) =>
    api.getComments({postId, limit: 50, sort: 'ASC', offset: `[gt]${since}`}, WITHOUT_RETRIES);
  return sendWithoutDuplicate(
    {author, body, fetchRecent, send: () => api.createComment(comment)},
    attempt,
  );
}
