import {isClientError} from '#/core/rest/errors';
import * as api from './api';
import type {NewComment, NewPost, ProfileRef, SentItem, SentPage} from './types';

/** One press of "Post" or "Send". */
export interface Attempt {
  /** When this text was first sent, by the server's clock. */
  since: number;
  /** It has come back once, and may have arrived all the same. */
  isRepeat?: boolean;
}

interface Writing {
  author: ProfileRef;
  body: string;
  send(): Promise<{data: SentItem}>;
  /** The page on which it stands if the service has taken it. */
  read(since: number): Promise<{data: SentPage}>;
}

/** The player is waiting to hear how it went. */
const AT_ONCE = {retries: 0};

/** A call whose answer is lost may have been taken: look for it before giving up, or repeating it. */
async function writeOnce({author, body, send, read}: Writing, attempt?: Attempt) {
  if (!attempt) return send();
  const {since, isRepeat} = attempt;
  const isIt = ({creator, profile, created_at = 0, ...item}: SentItem) =>
    (creator ?? profile)?.id === author.id && item.body === body && created_at > since;
  const look = () =>
    read(since).then(
      ({data}) => data.results?.find(isIt),
      () => undefined,
    );

  const earlier = isRepeat && (await look());
  if (earlier) return {data: earlier};
  try {
    return await send();
  } catch (error) {
    const taken = !isClientError(error) && (await look());
    if (taken) return {data: taken};
    throw error;
  }
}

export function sendPost(post: NewPost, attempt?: Attempt) {
  const {profile: author, body} = post;
  const read = () => api.getPosts({profile_id: author.id, profile_type: author.type}, AT_ONCE);
  return writeOnce({author, body, read, send: () => api.createPost(post)}, attempt);
}

export function sendComment(comment: NewComment, attempt?: Attempt) {
  const {id: postId, creator: author, body} = comment;
  const read = (since: number) =>
    api.getComments({postId, limit: 50, sort: 'ASC', offset: `[gt]${since}`}, AT_ONCE);
  return writeOnce({author, body, read, send: () => api.createComment(comment)}, attempt);
}
