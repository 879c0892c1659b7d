import {useIntl} from 'react-intl';
import {selectChannelName} from '#/chat/state/channels/sidebarChannels';
import type {WithChannelId} from '#/chat/state/ids';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {keepFocusProps} from '#/ui/controls/keepFocusProps';
import {EmojiKeyboardLayout} from '#/ui/emoji/EmojiKeyboardLayout';
import TextInput from '#/ui/inputs/TextInput';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {appIcons} from '#/ui/media/appIcons';
import {inputIcons} from '#/ui/media/systemIcons';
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

type Props = WithChannelId & {autofocus?: boolean};

/**
 * The composer of one channel. Must have a different `key` for each channel, because the typed text
 * would otherwise remain when the channel changes.
 */
export function MessageEditor({channelId, autofocus = false}: Props) {
  const {formatMessage} = useIntl();
  const name = useAppSelector(state => selectChannelName(state, {channelId})) ?? '';
  const {inputRef, autocompleteState, insertWord, isEmpty, ...editor} = useMessageEditor({
    channelId,
    autofocus,
  });
  const {sendImage, isUploading} = useSendImage({channelId});
  const emoji = useEmojiKeyboard();

  const fieldButtons = (
    <Buttons>
      <Button
        {...ICON_BUTTON_PROPS}
        icon={appIcons.icon_image}
        color="alternative"
        accessibilityLabel={formatMessage(sharedMessages.sendImage)}
        isLoading={isUploading}
        onPress={sendImage}
      />
      <Button
        {...ICON_BUTTON_PROPS}
        icon={inputIcons.smiley}
        color={emoji.isOpen ? 'primary' : 'alternative'}
        accessibilityLabel={formatMessage(sharedMessages.emoji)}
        disabled={isUploading}
        onPress={() => {
          inputRef.current?.blur();
          emoji.toggle();
        }}
      />
    </Buttons>
  );

  return (
    <EmojiKeyboardLayout inputRef={inputRef} insertWord={insertWord}>
      <MessageInputAutocompleteOptions
        channelId={channelId}
        query={autocompleteState.currentWord}
        onSelect={editor.replaceWord}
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
          autoFocus={autofocus}
          endSlotComponent={fieldButtons}
          onFocus={() => {
            editor.onFocus();
            emoji.close();
          }}
          onBlur={editor.onBlur}
          onChangeText={editor.onInput}
          onSelectionChange={editor.onSelectionChange}
        />
        <Buttons {...keepFocusProps}>
          <Button
            {...ICON_BUTTON_PROPS}
            icon={appIcons.icon_send}
            isRTLAware
            color={isEmpty ? 'alternative' : 'primary'}
            accessibilityLabel={formatMessage(sharedMessages.send)}
            disabled={isEmpty || isUploading}
            onPress={editor.send}
          />
        </Buttons>
      </ComposerBar>
    </EmojiKeyboardLayout>
  );
}
