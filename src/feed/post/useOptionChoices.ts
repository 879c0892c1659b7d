/*
 * Gives each option of a post or comment its text, icon and press handler. The record covers all
 * options, whether or not the user has them; choosing among them happens elsewhere. Handlers fall
 * into three kinds: some dispatch at once, some ask for confirmation first, and "stats" and
 * "report" pass control to the caller through openNext. Small helpers build most handlers, so
 * posts and comments share one table and differ in their texts and actions.
 */
import {useIntl} from 'react-intl';
import {shallowEqual} from 'react-redux';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectProfile} from '#/feed/data/selectors';
import * as actions from '#/feed/data/socialActions';
import {sharedMessages as words} from '#/l10n/sharedMessages';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {appIcons} from '#/ui/media/appIcons';
import {socialActionIcons} from '#/ui/media/systemIcons';
import type {Choice} from '#/ui/sheets/ChoiceSheet';
import {useBlockEntity, useUnblockEntity} from '#/users/data/blocks/hooks';
import {selectBlock} from '#/users/data/blocks/selectors';
import {BlockType} from '#/users/data/blocks/types';
import {type OptionName, selectAuthorId, selectBlockTarget} from './chooseOptions';
import type {DisplayedPost} from './tracking';

export type FollowUp = 'report' | 'stats';
/**
 * Only the request creator is needed, which lets the pin, unpin and remove actions of comments all
 * fit one parameter.
 */
type CommentChange = Pick<typeof actions.pinComment, 'request'>;

const OF_POST = {
  pin: words.pinPost,
  unpin: words.unpinPost,
  report: words.reportPost,
  remove: words.deletePost,
  mark: words.markPostAsSensitive,
  unmark: words.unmarkPostAsSensitive,
  askMark: words.confirmSensitivePost,
  askUnmark: words.confirmNonSensitivePost,
};
/**
 * Typed after the texts for posts, so a key added to one set must be added to the other.
 */
const OF_COMMENT: typeof OF_POST = {
  pin: words.pinComment,
  unpin: words.unpinComment,
  report: words.reportComment,
  remove: words.deleteComment,
  mark: words.markCommentAsSensitive,
  unmark: words.unmarkCommentAsSensitive,
  askMark: words.confirmSensitiveComment,
  askUnmark: words.confirmNonSensitiveComment,
};

/** How each option of a post or a comment reads, and what it does. */
export function useOptionChoices(
  shown: DisplayedPost,
  openNext: (followUp: FollowUp) => void,
): Record<OptionName, Omit<Choice, 'key'>> {
  const {id, feedId, isComment} = shown;
  const {formatMessage: say} = useIntl();
  const {confirm} = useAlerts();
  const {showResult} = useResultToasts();
  const blocking = useBlockEntity();
  const unblocking = useUnblockEntity();
  const dispatch = useAppDispatch();
  const profileId = useAppSelector(state => selectAuthorId(state, shown));
  // Empty until the profile is in the store, in which case the block texts are formatted without a
  // name.
  const name = useAppSelector(state => selectProfile(state, {profileId})?.name) ?? '';
  // The selector builds a new object on every call. Without the shallow comparison, each store
  // update would rerender this component.
  const target = useAppSelector(state => selectBlockTarget(state, shown), shallowEqual);
  const block = useAppSelector(state => target && selectBlock(state, target));

  const texts = isComment ? OF_COMMENT : OF_POST;
  // Returns a handler rather than running anything: act is called only after the user agrees. By
  // default the button reads OK and the title is the general one.
  const asking =
    (question: string, act: () => void, yes = say(words.ok), title = say(words.confirmAction)) =>
    async () => {
      if (await confirm(title, question, yes)) act();
    };
  // A comment is addressed by its post and its own ID, a post by its ID alone. The choice is made
  // on press, so both creators are passed in.
  const change = (ofPost: typeof actions.pinPost, ofComment: CommentChange) => () =>
    dispatch(isComment ? ofComment.request(feedId, id) : ofPost.request(id));
  // One action covers posts and comments alike, because it takes just an ID and the new status.
  const mark = (objectionable: boolean) => () =>
    dispatch(actions.changePostObjectionableStatus.request({postId: id, objectionable}));
  // Hiding exists only for comments, so feedId is here the ID of the commented post.
  const hiding = {postId: feedId, commentId: id, status: 'hidden'};

  return {
    stats: {text: say(words.postStats), icon: appIcons.icon_info, onPress: () => openNext('stats')},
    pin: {
      text: say(texts.pin),
      icon: appIcons.icon_pin,
      onPress: change(actions.pinPost, actions.pinComment),
    },
    unpin: {
      text: say(texts.unpin),
      icon: appIcons.icon_pin,
      onPress: change(actions.unpinPost, actions.unpinComment),
    },
    hide: {
      text: say(words.hideComment),
      icon: socialActionIcons.hide_comment,
      onPress: () => dispatch(actions.changeCommentVisibilityStatus.request(hiding)),
    },
    report: {
      text: say(texts.report),
      icon: appIcons.icon_warning,
      // Nothing is sent yet; the caller opens the next step.
      onPress: () => openNext('report'),
    },
    delete: {
      text: say(texts.remove),
      icon: appIcons.icon_delete,
      onPress: asking(
        say(words.areYouSureYouWantToDelete),
        change(actions.removePost, actions.removeComment),
        say(words.ok),
        say(texts.remove),
      ),
    },
    mark: {
      text: say(texts.mark),
      icon: appIcons.icon_warning_circle,
      onPress: asking(say(texts.askMark), mark(true)),
    },
    unmark: {
      text: say(texts.unmark),
      icon: appIcons.icon_warning_circle,
      onPress: asking(say(texts.askUnmark), mark(false)),
    },
    block: {
      text: say(words.blockEntity, {name}),
      icon: socialActionIcons.block,
      onPress: asking(
        say(words.confirmBlockEntity, {name}),
        async () => {
          // There is no target without a signed-in user or a loaded author, and then even a
          // confirmed press does nothing.
          if (!target) return;
          const wanted = {...target, blockType: BlockType.Social};
          const success = say(words.youBlockedEntity, {name});
          // Waits for the outcome, because the post is fetched again only after a block that
          // succeeded. A block made from a post itself needs no such fetch.
          const isBlocked = await showResult(blocking.dispatchAndWait(wanted), success);
          // Their comments no longer count.
          if (isBlocked && isComment) dispatch(actions.fetchPost.request(feedId));
        },
        say(words.block),
      ),
    },
    unblock: {
      text: say(words.unblockEntity, {name}),
      icon: socialActionIcons.block,
      onPress: asking(
        say(words.confirmUnblockEntity, {name}),
        () => {
          // The existing block is needed as well, since its own type is sent back to lift it,
          // rather than assuming the social type used when blocking here.
          if (!target || !block) return;
          // Nothing follows the result, so the promise is deliberately not awaited.
          void showResult(unblocking.dispatchAndWait({...target, blockType: block.type}));
        },
        say(words.unblock),
      ),
    },
  };
}
