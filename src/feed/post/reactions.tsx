/*
 * Connects the reaction buttons below a post or comment to the store, tracking and sharing. Each
 * button subscribes only to the counts and flags it shows and leaves the drawing to
 * SocialPostReaction. Whatever is needed just for a press is read from the store at that moment,
 * so it is current and causes no rerender. The press is tracked before the action is dispatched,
 * so the event describes the post as the user saw it.
 */
import {useIntl} from 'react-intl';
import {useStore} from 'react-redux';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import type {RootState} from '#/app/rootReducer';
import {selectLanguage} from '#/auth/currentUser/account';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {createRepostAction} from '#/feed/data/createRepostAction';
import * as select from '#/feed/data/selectors';
import {pressLike} from '#/feed/data/socialActions';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {shareLink} from '#/platform/share';
import {appIcons} from '#/ui/media/appIcons';
import {SocialPostReaction} from './elements';
import {type DisplayedPost, useTracking} from './useTracking';

type Props = {post: DisplayedPost};

/**
 * The parent decides what a press does; the button itself only shows the count and whether the
 * user has commented.
 */
export function CommentButton({post: {id: postId}, onPress}: Props & {onPress?: () => void}) {
  return (
    <SocialPostReaction
      label={useIntl().formatMessage(sharedMessages.comment)}
      src={appIcons.icon_comment}
      count={useAppSelector(state => select.selectTotalCommentCount(state, {postId}))}
      active={useAppSelector(state => select.selectCurrentUserHasCommented(state, {postId}))}
      onPress={onPress}
    />
  );
}

export function LikeButton({post}: Props) {
  const {id: postId, isComment} = post;
  const dispatch = useAppDispatch();
  const {trackPostPressed} = useTracking(post);
  const isLiked = useAppSelector(state => select.selectCurrentUserHasLiked(state, {postId}));
  const toggleLike = () => {
    // Likes of comments are dispatched but not tracked here.
    if (!isComment) trackPostPressed('like');
    dispatch(pressLike({id: postId, type: isComment ? 'comment' : 'post'}));
  };
  return (
    <SocialPostReaction
      label={useIntl().formatMessage(sharedMessages.like)}
      src={isLiked ? appIcons.icon_heart_filled : appIcons.icon_heart}
      count={useAppSelector(state => select.selectLikeCount(state, {postId}))}
      active={isLiked}
      onPress={toggleLike}
    />
  );
}

export function RepostButton({post}: Props) {
  const postId = post.id;
  const store = useStore<RootState>();
  const {trackPostPressed} = useTracking(post);
  const toggleRepost = () => {
    // The action depends on the state at the time of the press. Without one there is nothing to
    // do, and the press is not tracked either.
    const action = createRepostAction(store.getState(), postId);
    if (!action) return;
    trackPostPressed('repost');
    store.dispatch(action);
  };
  return (
    <SocialPostReaction
      label={useIntl().formatMessage(sharedMessages.repost)}
      src={appIcons.icon_repost}
      count={useAppSelector(state => select.selectRepostCount(state, {postId}))}
      active={useAppSelector(state => select.selectCurrentUserHasReposted(state, {postId}))}
      onPress={toggleRepost}
    />
  );
}

/** Returns the path of a post on the website. */
export function getPostWebPath(postId: string, profile?: SocialProfile): string {
  // Only these two types have a page path; a missing profile or another type gives an empty path.
  if (profile?.type !== 'user' && profile?.type !== 'organizer') return '';
  // The dash keeps the number of segments fixed when the name is empty, as in "user/u/-/posts/p".
  const segments = [profile.type, profile.id, profile.name || '-', 'posts', postId];
  // Each segment is encoded before joining, so only the slashes added here separate segments. The
  // index that map also passes is ignored by encodeURIComponent.
  return segments.map(encodeURIComponent).join('/');
}

export function ShareButton({post}: Props) {
  const {formatMessage} = useIntl();
  const store = useStore<RootState>();
  const {trackPostPressed, trackPostShared} = useTracking(post);
  // Rejections are not handled inside; the press handler below passes them to the logger.
  const share = async () => {
    const state = store.getState();
    const profile = select.selectPostProfile(state, {postId: post.id});
    // Counts the press even if the user then closes the share sheet; the share itself is tracked
    // further down.
    trackPostPressed('share');
    const {isDismissed, activity: shareMethod} = await shareLink(
      makeZelvanLink(getPostWebPath(post.id, profile), selectLanguage(state)),
      formatMessage(sharedMessages.entityOnZelvan, {entity: profile?.name ?? ''}),
    );
    // A dismissed sheet is no share, and without a reported method there is nothing to record.
    if (isDismissed || !shareMethod) return;
    mixpanelService.track(EVENTS.SHARE_METHOD_SELECTED, {
      loc: 'posts',
      entity: post.id,
      shareMethod,
    });
    trackPostShared(shareMethod);
  };
  return (
    <SocialPostReaction
      label={formatMessage(sharedMessages.share)}
      src={appIcons.icon_share}
      onPress={() => share().catch(logger.error)}
    />
  );
}
