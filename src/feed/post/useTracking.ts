import {useStore} from 'react-redux';
import {createPostTracking} from '#/analytics/posts/createPostTracking';
import type {RootState} from '#/app/rootReducer';
import {
  selectLeadingSocialInteraction,
  selectPostCreator,
  selectPostProfile,
} from '#/feed/data/selectors';
import type {PostInFeed} from '#/feed/data/types';

/** A post or comment, and where it is displayed. */
export interface DisplayedPost extends PostInFeed {
  position?: number;
  /** Whether the post is shown on its own screen, above its comments. */
  singlePostView?: boolean;
  isComment?: boolean;
}

export function getPostTracking(
  state: RootState,
  {id, feedId, isComment, ...displayProps}: DisplayedPost,
) {
  return createPostTracking({
    id,
    ...displayProps,
    profile: (isComment ? selectPostCreator : selectPostProfile)(state, {postId: id}),
    leadingInteraction: selectLeadingSocialInteraction(state, {postId: id, feedId})?.name,
  });
}

/**
 * Returns functions that track analytics events for a post or comment. They read the post from the
 * store only when they are called, so that the component doesn't rerender when the post changes.
 */
export function useTracking(post: DisplayedPost) {
  const store = useStore<RootState>();
  const getTracking = () => getPostTracking(store.getState(), post);
  return {
    trackPostPressed: (target: string) => getTracking().trackPostPressed(target),
    trackPostViewed: () => getTracking().trackPostViewed(),
    trackEmbedPressed: (type: string, url: string) => getTracking().trackEmbedPressed(type, url),
    trackPostShared: (method: string) => getTracking().trackPostShared(method),
  };
}
