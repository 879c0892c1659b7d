import {useStore} from 'react-redux';
import {postTracking} from '#/analytics/posts/postTracking';
import type {RootState} from '#/app/rootReducer';
import {
  selectLeadingSocialInteraction,
  selectPostCreator,
  selectPostProfile,
} from '#/feed/data/selectors';
import type {InFeed} from '#/feed/data/types';

/** A post or a comment, and where it is drawn. */
export interface DisplayedPost extends InFeed {
  position?: number;
  /** At the head of its own screen. */
  singlePostView?: boolean;
  isComment?: boolean;
}

export function trackingOf(state: RootState, {id, feedId, isComment, ...place}: DisplayedPost) {
  return postTracking({
    id,
    ...place,
    profile: (isComment ? selectPostCreator : selectPostProfile)(state, {postId: id}),
    leadingInteraction: selectLeadingSocialInteraction(state, {postId: id, feedId})?.name,
  });
}

/** Reads the post only when there is something to tell, so nothing is drawn again for it. */
export function useTracking(shown: DisplayedPost) {
  const store = useStore<RootState>();
  const now = () => trackingOf(store.getState(), shown);
  return {
    trackPostPressed: (target: string) => now().trackPostPressed(target),
    trackPostViewed: () => now().trackPostViewed(),
    trackEmbedPressed: (type: string, url: string) => now().trackEmbedPressed(type, url),
    trackPostShared: (method: string) => now().trackPostShared(method),
  };
}
