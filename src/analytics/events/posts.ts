import {createEnvelope} from '../schema/messages';

export const POST_CLICKED = 'zelvan.frontend.tracking.v1.PostClicked';
export const POST_VIEWED = 'zelvan.frontend.tracking.v1.PostViewed';
export const POST_SHARED = 'zelvan.frontend.tracking.v1.PostShared';

/** The fields that all events about a post or a comment have in common. */
export interface TrackedPost {
  postId: string;
  type: 'post' | 'repost';
  conversionPoint: 'feed' | 'post';
  /** The profile that the post belongs to. */
  entity?: {id?: string; type?: string};
  /** Empty unless the profile is an organizer. */
  organizerId?: string;
  /** The post's index in its list. */
  position: string;
}

interface PostView extends TrackedPost {
  original: boolean;
  body: boolean;
}

export interface TrackedEmbed {
  type: string;
  url: string;
  domain: string;
}

const toPostMessage = ({
  postId,
  type,
  conversionPoint,
  entity,
  organizerId,
  position,
}: TrackedPost) => ({
  post_id: postId,
  type,
  conversion_point: conversionPoint,
  entity,
  organizer_id: organizerId,
  position,
});

export const PostClickedEvent = ({embed, ...clicked}: TrackedPost & {embed?: TrackedEmbed}) =>
  createEnvelope(POST_CLICKED, {...toPostMessage(clicked), embed});

export const PostViewedEvent = ({original, body, ...viewed}: PostView) =>
  createEnvelope(POST_VIEWED, {...toPostMessage(viewed), original, body});

export const PostSharedEvent = ({
  original,
  body,
  shareMethod,
  ...shared
}: PostView & {shareMethod: string}) =>
  createEnvelope(POST_SHARED, {
    ...toPostMessage(shared),
    original,
    body,
    share_method: shareMethod,
  });
