import {Image} from 'expo-image';
import {memo} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet} from 'react-native';
import {MessageBody} from '#/chat/screens/parser/MessageBody';
import {normalizeEpoch} from '#/chat/state/messages/normalizeEpoch';
import type * as records from '#/chat/state/messages/types';
import {Embed} from '#/embeds/cards/Embed';
import {ImageEmbed} from '#/embeds/cards/ImageEmbed';
import {MediaFrame} from '#/embeds/cards/parts';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import styled, {themeProps} from '#/ui/theme/styled';
import {ruby, sizing, space} from '#/ui/theme/tokens';
import {HeaderLabel, MessageRowLayout} from './MessageRowLayout';
import {Reactions} from './Reactions';
import {useMessage} from './useMessage';
import type {SelectMessage} from './useMessageActions';

const Attachment = styled.View`
  max-width: ${sizing(100)}px;
  margin: ${space.xs} 0;
`;

const Content = styled.View<{$hasErrorIcon: boolean}>`
  padding-end: ${({$hasErrorIcon}) => ($hasErrorIcon ? sizing(10) : 0)}px;
`;

const styles = StyleSheet.create({
  mark: {position: 'absolute', top: sizing(1.5), end: sizing(4)},
  preview: {flex: 1, opacity: 0.5},
});

type Props<Record> = {message: Record; isFirstInGroup: boolean; onSelect: SelectMessage};

function MessageRow({
  message,
  isFirstInGroup,
  overWriteTimeStamp,
  onSelect,
}: Props<records.Message> & {overWriteTimeStamp?: boolean}) {
  const {formatMessage, locale} = useIntl();
  const {id, from, channelId, timestamp, upload, references, emojiBlacklist} = message;
  const messageDetails = useMessage(message);
  const headerLabel = isFirstInGroup && (
    <HeaderLabel>
      {overWriteTimeStamp
        ? formatMessage(sharedMessages.sending)
        : formatDate(normalizeEpoch(timestamp), 'shortTime', locale)}
    </HeaderLabel>
  );
  return (
    <MessageRowLayout
      from={from}
      headerLabel={headerLabel}
      isHighlighted={messageDetails.isCurrentUserMentioned}
      onPress={() => onSelect(message)}
    >
      <MessageBody
        text={messageDetails.text}
        references={references}
        emojiBlacklist={emojiBlacklist}
      />
      {upload?.src ? (
        <Attachment>
          <ImageEmbed
            id={id}
            url={upload.src}
            sensitiveContent={messageDetails.isUploadSensitive}
            canSeeSensitiveContent={messageDetails.canSeeSensitiveContent}
          />
        </Attachment>
      ) : null}
      {messageDetails.messageLink ? (
        <Attachment>
          <Embed id={id} referenceUrl={messageDetails.messageLink} />
        </Attachment>
      ) : null}
      {messageDetails.messageReactions && (
        <Reactions
          reactions={messageDetails.messageReactions}
          messageId={id}
          channelId={channelId}
        />
      )}
    </MessageRowLayout>
  );
}

/**
 * A message that the server has stored. Memoized, because each new message renders the whole list
 * again.
 */
export const Message = memo(MessageRow);

/** The user's own message that is being sent or couldn't be sent. */
export function LocalMessage({message, isFirstInGroup, onSelect}: Props<records.LocalMessage>) {
  const {formatMessage} = useIntl();
  const {from, body, status, previewUri} = message;
  const hasFailed = status === 'failed';
  const hasErrorIcon = hasFailed && isFirstInGroup;
  const headerLabel = isFirstInGroup && (
    <HeaderLabel style={hasFailed && {color: ruby[50](themeProps)}}>
      {formatMessage(hasFailed ? sharedMessages.failedToSend : sharedMessages.sending)}
    </HeaderLabel>
  );
  return (
    <MessageRowLayout from={from} headerLabel={headerLabel} onPress={() => onSelect(message)}>
      <Content $hasErrorIcon={hasErrorIcon}>
        <MessageBody text={body} isLowEmphasis={!hasFailed} />
        {previewUri ? (
          <Attachment>
            <MediaFrame>
              <Image
                source={{uri: previewUri}}
                accessibilityLabel={formatMessage(sharedMessages.image)}
                style={styles.preview}
              />
            </MediaFrame>
          </Attachment>
        ) : null}
      </Content>
      {hasErrorIcon && (
        <Icon source={appIcons.icon_exclamation} size={sizing(8)} style={styles.mark} />
      )}
    </MessageRowLayout>
  );
}
