/*
 * Renders the input bar below a post and sends what the user writes as a comment. `usePostInput`
 * holds the text, mentions and embed, and the suggestions menu, embed preview and text field all
 * work on that one state. `useUnsentPost` reads the same state to keep unsent text and writes it
 * back through `restore`. Sending takes the content and the attempt data from these hooks,
 * dispatches the request and then resets the input, in that order.
 */
import {type Ref, useImperativeHandle, useRef} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {Embed} from '#/embeds/cards/Embed';
import {createComment} from '#/feed/data/socialActions';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getEnterKeyProps} from '#/platform/enterKey';
import {focusField} from '#/platform/focusField';
import {randomId} from '#/platform/random';
import Button from '#/ui/buttons/Button';
import {keepFocusProps} from '#/ui/controls/keepFocusProps';
import {EmojiKeyboardLayout} from '#/ui/emoji/EmojiKeyboardLayout';
import {appIcons} from '#/ui/media/appIcons';
import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';
import {type AutocompleteMenuHandle, PostInputAutocompleteMenu} from './PostInputAutocompleteMenu';
import {LastLineSlot, PostTextInput} from './PostTextInput';
import type {Mention} from './postDataReducer';
import {usePostInput} from './usePostInput';
import {useUnsentPost} from './useUnsentPost';

const Bar = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  padding: ${space.s} ${space.m};
  border-top-width: 1px;
  border-top-color: ${theme.alt1};
`;

/**
 * What a parent can do through the ref. `replyTo` only focuses the field and inserts a mention of
 * the author; the comment is still sent as one on the post.
 */
export interface CommentEditorHandle {
  focus(): void;
  replyTo(author: Mention): void;
}

type Props = {
  postId: string;
  autoFocus: boolean;
  /**
   * Called right after the request is dispatched, so it doesn't mean that the server has accepted
   * the comment.
   */
  onSend?: () => void;
  ref?: Ref<CommentEditorHandle>;
};

/**
 * The input for comments below a post. Sending a comment clears the input without waiting for the
 * response, so that the user can write the next comment immediately.
 */
export function CommentEditor({postId, autoFocus, onSend, ref}: Props) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const userId = useAppSelector(selectCurrentUserId);
  const input = usePostInput(autoFocus);
  const {inputRef, insertWord, autocompleteState, postData} = input;
  // The post ID ties unsent text to this post, so that another post's editor doesn't pick it up.
  // The returned function supplies the second argument of the request, which a retry repeats with
  // `isRetry` set.
  const createSendAttempt = useUnsentPost(postId, {
    text: autocompleteState.value,
    getContent: input.getPostContent,
    restore: input.restore,
  });
  const suggestions = useRef<AutocompleteMenuHandle>(null);
  // Text of only spaces or line breaks counts as blank, which disables both the button and the
  // Enter key.
  const isBlank = !autocompleteState.value.trim();

  // Without a dependency list, the handle is rebuilt after each render, so `replyTo` uses the
  // current input state.
  useImperativeHandle(ref, () => ({
    focus: () => focusField(inputRef.current),
    replyTo(author) {
      focusField(inputRef.current);
      input.insertMention(author);
    },
  }));

  const sendComment = () => {
    // Without a user ID there is no creator to send. Returning here also leaves the text in the
    // field.
    if (!userId) return;
    // The random part of the request ID keeps several comments on the same post apart, as the next
    // one can be sent while the first is still pending.
    dispatch(
      withRequestId(createComment.request)(
        `createCommentRequest_${postId}_${randomId()}`,
        {
          ...input.getPostContent(),
          id: postId,
          type: 'comment',
          creator: {id: userId, type: 'user'},
          reply: false,
        },
        createSendAttempt(),
      ),
    );
    // Must come after the dispatch, whose arguments read the content and create the attempt from
    // the current input. Resetting first would send an empty comment.
    input.postInputReset();
    onSend?.();
  };

  return (
    <EmojiKeyboardLayout inputRef={inputRef} insertWord={insertWord}>
      <PostInputAutocompleteMenu
        ref={suggestions}
        query={input.wordToComplete}
        onHide={input.hideSuggestions}
        onEmojiPress={input.onEmojiPress}
        onMentionPress={input.onMentionPress}
      />
      {postData.embed?.attach && (
        <Bar>
          <View style={{flex: 1}}>
            <Embed id={postData.embed.url} referenceUrl={postData.embed.url} compact />
          </View>
          <Button
            color="alternative"
            icon={appIcons.icon_close}
            accessibilityLabel={formatMessage(sharedMessages.remove)}
            onPress={input.deleteEmbed}
          />
        </Bar>
      )}
      <Bar>
        <PostTextInput
          input={input}
          autoFocus={autoFocus}
          style={{flex: 1}}
          placeholder={formatMessage(sharedMessages.writeComment)}
          maxLines={5}
          autoCorrect={false}
          {...getEnterKeyProps(() => {
            // Enter first tries to complete a mention, and sends only if there was none to
            // complete. For a blank text, neither happens. The send button skips the completion.
            if (!isBlank && !suggestions.current?.completeMention()) sendComment();
          })}
        />
        <LastLineSlot {...keepFocusProps}>
          <Button
            icon={appIcons.icon_send}
            iconVariant="square"
            iconSize="large"
            isRTLAware
            color={isBlank ? 'alternative' : 'primary'}
            accessibilityLabel={formatMessage(sharedMessages.send)}
            disabled={isBlank}
            onPress={sendComment}
          />
        </LastLineSlot>
      </Bar>
    </EmojiKeyboardLayout>
  );
}
