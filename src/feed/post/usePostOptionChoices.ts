/*
 * Builds the menu entries for a post or comment, each with a text, an icon and a press handler.
 * There is an entry for every option name, whether or not the option applies to this post, so
 * choosing which ones to show is left to the caller. Some entries dispatch a request straight
 * away, some ask for confirmation first, and `stats` and `report` only tell the caller which
 * follow-up to open. Blocking and unblocking also wait for the outcome and report it in a toast.
 * Store values are read during render, so a handler works with what its render saw.
 */
import {useIntl} from 'react-intl';
import {shallowEqual} from 'react-redux';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectProfile} from '#/feed/data/selectors';
import * as actions from '#/feed/data/socialActions';
import {sharedMessages as messages} from '#/l10n/sharedMessages';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {appIcons} from '#/ui/media/appIcons';
import {socialActionIcons} from '#/ui/media/systemIcons';
import type {Choice} from '#/ui/sheets/ChoiceSheet';
import {useBlockEntity, useUnblockEntity} from '#/users/data/blocks/hooks';
import {selectBlock} from '#/users/data/blocks/selectors';
import {BlockType} from '#/users/data/blocks/types';
import {type OptionName, selectAuthorId, selectBlockTarget} from './getPostOptions';
import type {DisplayedPost} from './useTracking';

export type FollowUpSheet = 'report' | 'stats';
/**
 * Requests for comments take two arguments, the post's ID and the comment's ID, while those for
 * posts take one. Picking only `request` lets every comment action with this signature be passed
 * to the same helper.
 */
type CommentActions = Pick<typeof actions.pinComment, 'request'>;

/**
 * Only texts that differ between posts and comments belong here. Texts that are shared, or that
 * exist for comments only, such as `hideComment`, are read from `messages` directly.
 */
const POST_MESSAGES = {
  pin: messages.pinPost,
  unpin: messages.unpinPost,
  report: messages.reportPost,
  remove: messages.deletePost,
  mark: messages.markPostAsSensitive,
  unmark: messages.unmarkPostAsSensitive,
  confirmMark: messages.confirmSensitivePost,
  confirmUnmark: messages.confirmNonSensitivePost,
};
/**
 * The type annotation keeps both tables in step: a key that is added to only one of them is a type
 * error.
 */
const COMMENT_MESSAGES: typeof POST_MESSAGES = {
  pin: messages.pinComment,
  unpin: messages.unpinComment,
  report: messages.reportComment,
  remove: messages.deleteComment,
  mark: messages.markCommentAsSensitive,
  unmark: messages.unmarkCommentAsSensitive,
  confirmMark: messages.confirmSensitiveComment,
  confirmUnmark: messages.confirmNonSensitiveComment,
};

/** Returns the text, icon and action of each option for a post or comment. */
export function usePostOptionChoices(
  post: DisplayedPost,
  openFollowUp: (followUp: FollowUpSheet) => void,
): Record<OptionName, Omit<Choice, 'key'>> {
  // For a comment, `feedId` is the ID of the post it belongs to, and `id` is its own.
  const {id, feedId, isComment} = post;
  const {formatMessage} = useIntl();
  const {confirm} = useAlerts();
  const {showResult} = useResultToasts();
  const blockRequest = useBlockEntity();
  const unblockRequest = useUnblockEntity();
  const dispatch = useAppDispatch();
  const profileId = useAppSelector(state => selectAuthorId(state, post));
  // Without a profile in the store, the block texts are formatted with an empty name.
  const name = useAppSelector(state => selectProfile(state, {profileId})?.name) ?? '';
  // `shallowEqual` compares the target's fields, so a new object with the same content doesn't
  // cause a rerender.
  const blockTarget = useAppSelector(state => selectBlockTarget(state, post), shallowEqual);
  // Stays undefined without a target, so `selectBlock` is only called with a real one.
  const block = useAppSelector(state => blockTarget && selectBlock(state, blockTarget));

  const texts = isComment ? COMMENT_MESSAGES : POST_MESSAGES;
  // Returns a handler instead of asking right away, because it is called while the entries are
  // being built. The dialog opens on press, and `onConfirm` runs only if the player agrees.
  // `onConfirm` isn't awaited, so the handler finishes without waiting for an asynchronous
  // callback such as the one for blocking.
  const withConfirmation =
    (
      message: string,
      onConfirm: () => void,
      confirmLabel = formatMessage(messages.ok),
      title = formatMessage(messages.confirmAction),
    ) =>
    async () => {
      if (await confirm(title, message, confirmLabel)) onConfirm();
    };
  // Pairs the post and comment versions of one action. Comment `7` on post `3` dispatches
  // `commentActions.request('3', '7')`, with the post's ID first, while post `7` dispatches
  // `postActions.request('7')`.
  const makeActionHandler =
    (postActions: typeof actions.pinPost, commentActions: CommentActions) => () =>
      dispatch(isComment ? commentActions.request(feedId, id) : postActions.request(id));
  // Needs no comment version, because the same action takes posts and comments by their own ID.
  const makeMarkHandler = (objectionable: boolean) => () =>
    dispatch(actions.changePostObjectionableStatus.request({postId: id, objectionable}));
  // These arguments only make sense for a comment, since `feedId` has to be the post and `id` a
  // comment on it.
  const hideArgs = {postId: feedId, commentId: id, status: 'hidden'};

  return {
    stats: {
      text: formatMessage(messages.postStats),
      icon: appIcons.icon_info,
      onPress: () => openFollowUp('stats'),
    },
    pin: {
      text: formatMessage(texts.pin),
      icon: appIcons.icon_pin,
      onPress: makeActionHandler(actions.pinPost, actions.pinComment),
    },
    unpin: {
      text: formatMessage(texts.unpin),
      icon: appIcons.icon_pin,
      onPress: makeActionHandler(actions.unpinPost, actions.unpinComment),
    },
    hide: {
      text: formatMessage(messages.hideComment),
      icon: socialActionIcons.hide_comment,
      onPress: () => dispatch(actions.changeCommentVisibilityStatus.request(hideArgs)),
    },
    report: {
      text: formatMessage(texts.report),
      icon: appIcons.icon_warning,
      onPress: () => openFollowUp('report'),
    },
    delete: {
      text: formatMessage(texts.remove),
      icon: appIcons.icon_delete,
      onPress: withConfirmation(
        formatMessage(messages.areYouSureYouWantToDelete),
        makeActionHandler(actions.removePost, actions.removeComment),
        formatMessage(messages.ok),
        formatMessage(texts.remove),
      ),
    },
    mark: {
      text: formatMessage(texts.mark),
      icon: appIcons.icon_warning_circle,
      onPress: withConfirmation(formatMessage(texts.confirmMark), makeMarkHandler(true)),
    },
    unmark: {
      text: formatMessage(texts.unmark),
      icon: appIcons.icon_warning_circle,
      onPress: withConfirmation(formatMessage(texts.confirmUnmark), makeMarkHandler(false)),
    },
    block: {
      text: formatMessage(messages.blockEntity, {name}),
      hasName: true,
      icon: socialActionIcons.block,
      onPress: withConfirmation(
        formatMessage(messages.confirmBlockEntity, {name}),
        async () => {
          if (!blockTarget) return;
          // Blocks made here have the type `Social`, whereas unblocking reuses the type of the
          // existing block.
          const blockArgs = {...blockTarget, blockType: BlockType.Social};
          const successMessage = formatMessage(messages.youBlockedEntity, {name});
          // Wait for the outcome before reloading. A reload sent alongside the block request could
          // still return the old comment count.
          const isBlocked = await showResult(
            blockRequest.dispatchAndWait(blockArgs),
            successMessage,
          );
          // Reload the post, because its comment count no longer includes comments by the blocked
          // player.
          if (isBlocked && isComment) dispatch(actions.fetchPost.request(feedId));
        },
        formatMessage(messages.block),
      ),
    },
    unblock: {
      text: formatMessage(messages.unblockEntity, {name}),
      hasName: true,
      icon: socialActionIcons.block,
      onPress: withConfirmation(
        formatMessage(messages.confirmUnblockEntity, {name}),
        () => {
          if (!blockTarget || !block) return;
          // Take the type from the stored block instead of assuming `Social`, as the block may be
          // of another type.
          void showResult(unblockRequest.dispatchAndWait({...blockTarget, blockType: block.type}));
        },
        formatMessage(messages.unblock),
      ),
    },
  };
}
