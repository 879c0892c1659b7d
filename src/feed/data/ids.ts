import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';

/** Every other feed has the key of its profile. */
export const HOME_FEED_ID = makeSocialProfileId({});

export const makePostInteractionId = ({postId, feedId}: {postId: string; feedId: string}) =>
  `${postId}_${feedId}`;

export const makeFetchFeedRequestId = (feedId: string) => `feed_${feedId}`;
export const makeFetchPostRequestId = (postId: string) => `post_${postId}`;
export const makeFetchCommentsRequestId = (postId: string) => `comments_${postId}`;
