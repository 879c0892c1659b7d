import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';

/** The ID of the home feed. Every other feed has the ID of its owner's profile. */
export const HOME_FEED_ID = makeSocialProfileId({});

export const makePostInteractionId = ({postId, feedId}: {postId: string; feedId: string}) =>
  `${postId}_${feedId}`;

export const makeFetchFeedRequestId = (feedId: string) => `feed_${feedId}`;
export const makeFetchPostRequestId = (postId: string) => `post_${postId}`;
export const makeFetchCommentsRequestId = (postId: string) => `comments_${postId}`;
