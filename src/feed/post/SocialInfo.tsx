import {useIntl} from 'react-intl';
import {shallowEqual} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import * as select from '#/feed/data/selectors';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {SocialInfoTag} from './elements';
import type {DisplayedPost} from './useTracking';

const REASON_TEXTS = {
  comment: {icon: appIcons.icon_comment, one: 'commentOne', many: 'commentMany'},
  repost: {icon: appIcons.icon_repost, one: 'repostOne', many: 'repostMany'},
  pinned: {icon: appIcons.icon_pin, one: 'pinnedBy', many: 'pinnedBy'},
} as const;

/**
 * Returns why a post or comment is in this list, or undefined if there is no special reason. For a
 * comment, `feedId` is the ID of its post.
 */
function selectReason(state: RootState, {id, feedId, isComment}: DisplayedPost) {
  const userProfileId = makeSocialProfileId({id: selectCurrentUserId(state)});
  const createReason = (
    kind: keyof typeof REASON_TEXTS,
    profileId: string | undefined,
    count = 1,
  ) => ({
    kind,
    isUser: profileId === userProfileId,
    name: select.selectProfile(state, {profileId})?.name ?? '',
    others: count - 1,
  });
  const isPinned = isComment
    ? select.selectIsPinnedComment(state, {postId: feedId, commentId: id})
    : select.selectIsPinnedPost(state, {postId: id, feedId});
  if (isPinned) {
    return createReason(
      'pinned',
      select.selectPostProfileId(state, {postId: isComment ? feedId : id}),
    );
  }
  const interaction = select.selectLeadingSocialInteraction(state, {postId: id, feedId});
  const {name, entities, count = 1} = interaction ?? {};
  if (name !== 'comment' && name !== 'repost') return undefined;
  const ownRepost = select.selectBasePost(state, {postId: id})?.engagements?.repost;
  const hasRemovedRepost =
    name === 'repost' && ownRepost?.engaged === false && entities?.includes(userProfileId);
  if (!hasRemovedRepost) return createReason(name, entities?.[0], count);
  // The user has removed their repost, but the loaded feed still names them. Name another player
  // instead.
  const otherProfileId = entities?.find(profileId => profileId !== userProfileId);
  return otherProfileId ? createReason(name, otherProfileId, count - 1) : undefined;
}

/** Shows why a post or comment is in this list: who pinned it, reposted it or commented on it. */
export function SocialInfo({post}: {post: DisplayedPost}) {
  const {formatMessage} = useIntl();
  const reason = useAppSelector(state => selectReason(state, post), shallowEqual);
  if (!reason) return null;
  const {icon, one: messageForOne, many: messageForMany} = REASON_TEXTS[reason.kind];
  const {others} = reason;
  const name = reason.isUser ? formatMessage(sharedMessages.you) : reason.name;
  const text = formatMessage(sharedMessages[others > 0 ? messageForMany : messageForOne], {
    name,
    others,
  });
  return <SocialInfoTag icon={icon} text={text} />;
}
