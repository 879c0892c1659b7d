/*
 * Renders the text field with its picture, emoji and send buttons, and connects them to the hooks
 * that hold the state. `useMessageEditor` owns the text: typed text goes from the field into
 * `onInput` and comes back as `value`. The suggestions and the emoji keyboard get `replaceWord`
 * and `insertWord` from the same editor. Pictures take a separate path through `useSendImage`, but
 * an upload in progress blocks the sending of text.
 */
import {useEffect} from 'react';
import {useIntl} from 'react-intl';
import {selectChannelName} from '#/chat/state/channels/sidebarChannels';
import type {WithChannelId} from '#/chat/state/ids';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getEnterKeyProps} from '#/platform/enterKey';
import Button from '#/ui/buttons/Button';
import {keepDesktopFocusProps, keepFocusProps} from '#/ui/controls/keepFocusProps';
import {EmojiButton} from '#/ui/emoji/EmojiButton';
import {EmojiKeyboardLayout} from '#/ui/emoji/EmojiKeyboardLayout';
import TextInput from '#/ui/inputs/TextInput';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {appIcons} from '#/ui/media/appIcons';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {MessageInputAutocompleteOptions} from './MessageInputAutocompleteOptions';
import {BODY_LENGTH_LIMIT, useMessageEditor} from './useMessageEditor';
import {useSendImage} from './useSendImage';

const ComposerBar = styled.View`
  flex-direction: row;
  align-items: flex-end;
  gap: ${space.s};
  padding: ${space.s};
  padding-start: ${space.m};
`;

/** Aligned with the last line of the text field. */
const Buttons = styled.View`
  flex-direction: row;
  align-items: center;
  align-self: flex-end;
  gap: ${space.xs};
  height: ${sizing(10)}px;
`;

const ICON_BUTTON_PROPS = {iconVariant: 'square', iconSize: 'large'} as const;

type Props = WithChannelId & {
  /** Focuses the text field as soon as this is true. */
  autofocus?: boolean;
};

/**
 * The composer of one channel. Must have a different `key` for each channel, because the typed text
 * would otherwise remain when the channel changes.
 */
export function MessageEditor({channelId, autofocus = false}: Props) {
  const {formatMessage} = useIntl();
  const name = useAppSelector(state => selectChannelName(state, {channelId})) ?? '';
  // The suggestion list and `completeMention` both use this editor's `wordToComplete`, so they
  // work on the same word.
  const {inputRef, autocompleteState, insertWord, isEmpty, ...editor} = useMessageEditor({
    channelId,
  });
  // Runs again when `autofocus` changes from false to true, so the focus can be delayed. A change
  // back to false doesn't blur the field.
  useEffect(() => {
    if (autofocus) inputRef.current?.focus();
  }, [autofocus, inputRef]);
  const {sendImage, isUploading} = useSendImage({channelId});
  // Text of only spaces counts as empty, because `isEmpty` is computed from the trimmed value.
  // During an upload the user can go on typing, but can't send.
  const canSend = !isEmpty && !isUploading;
  const emoji = useEmojiKeyboard();

  const fieldButtons = (
    <Buttons {...keepDesktopFocusProps}>
      <Button
        {...ICON_BUTTON_PROPS}
        icon={appIcons.icon_image}
        color="alternative"
        accessibilityLabel={formatMessage(sharedMessages.sendImage)}
        isLoading={isUploading}
        onPress={sendImage}
      />
      <EmojiButton inputRef={inputRef} disabled={isUploading} />
    </Buttons>
  );

  return (
    <EmojiKeyboardLayout inputRef={inputRef} insertWord={insertWord}>
      <MessageInputAutocompleteOptions
        channelId={channelId}
        query={editor.wordToComplete}
        onSelect={editor.replaceWord}
        onHide={editor.hideSuggestions}
      />
      <ComposerBar>
        <TextInput
          ref={inputRef}
          style={{flex: 1}}
          value={autocompleteState.value}
          placeholder={formatMessage(sharedMessages.chatInputPlaceHolder, {name})}
          multiline
          maxLines={5}
          maxLength={BODY_LENGTH_LIMIT}
          keyboardAppearance="dark"
          endSlotComponent={fieldButtons}
          onFocus={() => {
            // The editor's own focus handler must be called here, because this prop takes its
            // place.
            editor.onFocus();
            emoji.close();
          }}
          onBlur={editor.onBlur}
          onChangeText={editor.onInput}
          onSelectionChange={editor.onSelectionChange}
          {...getEnterKeyProps(() => {
            if (canSend && !editor.completeMention()) editor.send();
          })}
        />
        <Buttons {...keepFocusProps}>
          <Button
            {...ICON_BUTTON_PROPS}
            icon={appIcons.icon_send}
            isRTLAware
            color={isEmpty ? 'alternative' : 'primary'}
            accessibilityLabel={formatMessage(sharedMessages.send)}
            disabled={!canSend}
            onPress={editor.send}
          />
        </Buttons>
      </ComposerBar>
    </EmojiKeyboardLayout>
  );
}
