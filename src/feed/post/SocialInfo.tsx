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
import type {Shown} from './tracking';

const LINES = {
  comment: {icon: appIcons.icon_comment, one: 'commentOne', many: 'commentMany'},
  repost: {icon: appIcons.icon_repost, one: 'repostOne', many: 'repostMany'},
  pinned: {icon: appIcons.icon_pin, one: 'pinnedBy', many: 'pinnedBy'},
} as const;

function selectReason(state: RootState, {id, feedId, isComment}: Shown) {
  const by = (kind: keyof typeof LINES, profileId: string | undefined, count = 1) => ({
    kind,
    isUser: profileId === makeSocialProfileId({id: selectCurrentUserId(state)}),
    name: select.selectProfile(state, {profileId})?.name ?? '',
    others: count - 1,
  });
  const isPinned = isComment
    ? select.selectIsPinnedComment(state, {postId: feedId, commentId: id})
    : select.selectIsPinnedPost(state, {postId: id, feedId});
  if (isPinned) {
    return by('pinned', select.selectPostProfileId(state, {postId: isComment ? feedId : id}));
  }
  const {name, entities, count} =
    select.selectLeadingSocialInteraction(state, {postId: id, feedId}) ?? {};
  return name === 'comment' || name === 'repost' ? by(name, entities?.[0], count) : undefined;
}

/** Says why a post or a comment stands here: who has pinned, reposted or commented it. */
export function SocialInfo({shown}: {shown: Shown}) {
  const {formatMessage} = useIntl();
  const reason = useAppSelector(state => selectReason(state, shown), shallowEqual);
  if (!reason) return null;
  const {icon, one, many} = LINES[reason.kind];
  const {others} = reason;
  const name = reason.isUser ? formatMessage(sharedMessages.you) : reason.name;
  const text = formatMessage(sharedMessages[others > 0 ? many : one], {name, others});
  return <SocialInfoTag icon={icon} text={text} />;
}
