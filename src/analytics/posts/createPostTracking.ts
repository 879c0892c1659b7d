import {interact} from '#/analytics/engagement';
import {
  PostClickedEvent,
  PostSharedEvent,
  PostViewedEvent,
  type TrackedPost,
} from '../events/posts';
import {Analytics} from '../tracker/Analytics';

/** A post or a comment, with the details that its events report. */
export interface PostTrackingArgs {
  id: string;
  /** The profile that a post belongs to, or the author of a comment. */
  profile?: {id?: string; type?: string};
  /** Why the post appears in this feed, such as "repost". */
  leadingInteraction?: string;
  /** The post's index in its list. */
  position?: number;
  /** Whether the post is shown on its own screen instead of in a list. */
  singlePostView?: boolean;
}

/** Returns the host of a URL, including its port. */
export const getUrlDomain = (url: string): string =>
  url.replace(/^https?:\/\//, '').replace(/[/?#].*$/s, '');

function getTrackedPost({
  id,
  profile,
  leadingInteraction,
  position = 0,
  singlePostView,
}: PostTrackingArgs) {
  return {
    postId: id,
    type: leadingInteraction === 'repost' ? 'repost' : 'post',
    conversionPoint: singlePostView ? 'post' : 'feed',
    entity: {id: profile?.id, type: profile?.type},
    organizerId: profile?.type === 'organizer' ? profile.id : '',
    position: String(position),
  } satisfies TrackedPost;
}

/**
 * Returns functions that report what players do with a post or a comment. Callers don't need to
 * await them or to handle errors.
 */
export function createPostTracking(args: PostTrackingArgs) {
  const post = getTrackedPost(args);
  const view = {...post, original: post.type !== 'repost', body: true};
  const sendInteraction = (action: Parameters<typeof interact>[0]['action']) => {
    interact({entity: {id: args.id, type: 'post'}, action}).catch(() => undefined);
  };
  return {
    /** `target` is the part of the post that was pressed, such as "mention" or "like". */
    trackPostPressed(target: string): void {
      sendInteraction({type: 'click', target});
      Analytics.track(PostClickedEvent(post));
    },
    trackPostViewed(): void {
      sendInteraction({type: 'view'});
      Analytics.track(PostViewedEvent(view));
    },
    trackEmbedPressed(type: string, url: string): void {
      const domain = getUrlDomain(url);
      const embed = {embed_type: type, embed_url: url, embed_domain: domain};
      sendInteraction({type: 'click', target: 'embed', ...embed});
      Analytics.track(PostClickedEvent({...post, embed: {type, url, domain}}));
    },
    /** `shareMethod` is the value that the share sheet returned. */
    trackPostShared(shareMethod: string): void {
      Analytics.track(PostSharedEvent({...view, shareMethod}));
    },
  };
}
