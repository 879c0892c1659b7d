import {useStore} from 'react-redux';
import {createPostTracking} from '#/analytics/posts/createPostTracking';
import type {RootState} from '#/app/rootReducer';
import {
  selectLeadingSocialInteraction,
  selectPostCreator,
  selectPostProfile,
} from '#/feed/data/selectors';
import type {PostInFeed} from '#/feed/data/types';

/** A post or a comment, and where it is drawn. */
export interface DisplayedPost extends PostInFeed {
  position?: number;
  /** At the head of its own screen. */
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

/** Reads the post only when there is something to tell, so nothing is drawn again for it. */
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
