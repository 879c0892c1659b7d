import {interact} from '#/analytics/engagement';
import {
  PostClickedEvent,
  PostSharedEvent,
  PostViewedEvent,
  type TrackedPost,
} from '../events/posts';
import {Analytics} from '../tracker/Analytics';

/** A post or a comment as a view shows it. */
export interface PostTrackingArgs {
  id: string;
  /** Whose profile a post belongs to; the author of a comment. */
  profile?: {id?: string; type?: string};
  /** Why the post stands in this feed, such as "repost". */
  leadingInteraction?: string;
  /** Where in its list it stands. */
  position?: number;
  /** It has a screen of its own. */
  singlePostView?: boolean;
}

/** The host of an address, with its port. */
export const getUrlDomain = (url: string): string =>
  url.replace(/^https?:\/\//, '').replace(/[/?#].*$/s, '');

function getTrackedPost({
  id,
  profile,
  leadingInteraction,
  position = 0,
  ...args
}: PostTrackingArgs) {
  return {
    postId: id,
    type: leadingInteraction === 'repost' ? 'repost' : 'post',
    conversionPoint: args.singlePostView ? 'post' : 'feed',
    entity: {id: profile?.id, type: profile?.type},
    organizerId: profile?.type === 'organizer' ? profile.id : '',
    position: String(position),
  } satisfies TrackedPost;
}

/** How a view of a post or a comment reports what players do with it. Nothing has to be awaited. */
export function createPostTracking(args: PostTrackingArgs) {
  const post = getTrackedPost(args);
  const view = {...post, original: post.type !== 'repost', body: true};
  const sendInteraction = (action: Parameters<typeof interact>[0]['action']) => {
    interact({entity: {id: args.id, type: 'post'}, action}).catch(() => undefined);
  };
  return {
    /** The target is the part that was pressed, such as "mention" or "like". */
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
    /** The method is what the share sheet reports. */
    trackPostShared(shareMethod: string): void {
      Analytics.track(PostSharedEvent({...view, shareMethod}));
    },
  };
}
