import {useIntl} from 'react-intl';
import {useStore} from 'react-redux';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import type {RootState} from '#/app/rootReducer';
import {selectLanguage} from '#/auth/currentUser/account';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {chooseRepost} from '#/feed/data/engage';
import * as select from '#/feed/data/selectors';
import {pressLike} from '#/feed/data/socialActions';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {shareLink} from '#/platform/share';
import {appIcons} from '#/ui/media/appIcons';
import {SocialPostReaction} from './elements';
import {type DisplayedPost, useTracking} from './tracking';

type Props = {shown: DisplayedPost};

export function CommentButton({shown: {id: postId}, onPress}: Props & {onPress?: () => void}) {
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

export function LikeButton({shown}: Props) {
  const {id: postId, isComment} = shown;
  const dispatch = useAppDispatch();
  const {trackPostPressed} = useTracking(shown);
  const isLiked = useAppSelector(state => select.selectCurrentUserHasLiked(state, {postId}));
  const toggle = () => {
    if (!isComment) trackPostPressed('like');
    dispatch(pressLike({id: postId, type: isComment ? 'comment' : 'post'}));
  };
  return (
    <SocialPostReaction
      label={useIntl().formatMessage(sharedMessages.like)}
      src={isLiked ? appIcons.icon_heart_filled : appIcons.icon_heart}
      count={useAppSelector(state => select.selectLikeCount(state, {postId}))}
      active={isLiked}
      onPress={toggle}
    />
  );
}

export function RepostButton({shown}: Props) {
  const postId = shown.id;
  const store = useStore<RootState>();
  const {trackPostPressed} = useTracking(shown);
  const toggle = () => {
    const action = chooseRepost(store.getState(), postId);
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
      onPress={toggle}
    />
  );
}

/** Where a post stands on the web site. */
export function postPath(postId: string, profile?: SocialProfile): string {
  if (profile?.type !== 'user' && profile?.type !== 'organizer') return '';
  const segments = [profile.type, profile.id, profile.name || '-', 'posts', postId];
  return segments.map(encodeURIComponent).join('/');
}

export function ShareButton({shown}: Props) {
  const {formatMessage} = useIntl();
  const store = useStore<RootState>();
  const {trackPostPressed, trackPostShared} = useTracking(shown);
  const share = async () => {
    const state = store.getState();
    const profile = select.selectPostProfile(state, {postId: shown.id});
    trackPostPressed('share');
    const {isDismissed, activity: shareMethod} = await shareLink(
      makeZelvanLink(postPath(shown.id, profile), selectLanguage(state)),
      formatMessage(sharedMessages.entityOnZelvan, {entity: profile?.name ?? ''}),
    );
    if (isDismissed || !shareMethod) return;
    mixpanelService.track(EVENTS.SHARE_METHOD_SELECTED, {
      loc: 'posts',
      entity: shown.id,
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
