import {drawnArea} from './drawnArea';

/** Posts, comments and whom one follows. */
export const feed = drawnArea({
  pages: ['Home', 'Post', 'Organizer', 'User', 'WhoToFollow'],
  presses: ['Follow', 'Following', 'Like', 'Repost', 'Retry', 'Unfollow', 'Comment'],
  still: ['Home'],
  others: ['feed/mention', 'notify'],
});
