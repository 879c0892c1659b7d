import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {Composing} from '#/chat/screens/channel/Composing';
import {useChannelName} from '#/chat/screens/channel/useChannelName';
import {makePreviewParser} from '#/chat/screens/parser/parsers';
import {UserAvatar} from '#/chat/screens/people/UserAvatar';
import {selectChannelType} from '#/chat/state/channels/selectors';
import {selectChannelCounters} from '#/chat/state/counters/selectors';
import type {OfChannel} from '#/chat/state/ids';
import {normalizeEpoch} from '#/chat/state/messages/normalizeEpoch';
import {xmlUnescape} from '#/chat/state/stanzaText';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {formatRecentTime} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openMessagesScreen} from '#/navigation/slice';
import {Badge} from '#/ui/avatar/Badge';
import {VerifiedName} from '#/ui/display/VerifiedName';
import {ErrorBoundary} from '#/ui/ErrorBoundary';
import ListContent from '#/ui/surfaces/ListContent';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {selectIsVerified} from '#/users/data/summaries/selectors';

const Line = styled.View`
  align-self: stretch;
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

const Preview = styled(Text).attrs({numberOfLines: 1})`
  flex-shrink: 1;
  opacity: 0.7;
`;

const Time = styled(Text).attrs({size: 'small'})`
  flex-shrink: 0;
  color: ${white.mediumEmphasis};
`;

const parsePreview = makePreviewParser();

/** One conversation in the list of chats. */
export function ChannelLink({channelId}: OfChannel) {
  const message = useIntl().formatMessage(sharedMessages.chatPreviewError);
  return (
    <ErrorBoundary key={channelId} inline message={message}>
      <ChatRow channelId={channelId} />
    </ErrorBoundary>
  );
}

function ChatRow({channelId}: OfChannel) {
  const {locale} = useIntl();
  const dispatch = useAppDispatch();
  const name = useChannelName(channelId);
  const channelType = useAppSelector(state => selectChannelType(state, {channelId}));
  const verified = useAppSelector(state => selectIsVerified(state, {userId: channelId}));
  const counters = useAppSelector(state => selectChannelCounters(state, {channelId}));
  const {preview, lastSent, unreadMessages = 0} = counters ?? {};
  return (
    <ListContent
      testID="chat"
      onPress={() => dispatch(openMessagesScreen({channelId, channelType}))}
      leftSlot={<UserAvatar userId={channelId} size={sizing(12)} />}
      middleSlot={
        <>
          <Line>
            <View style={{flexShrink: 1}}>
              <VerifiedName name={name} verified={verified} />
            </View>
            <Composing channelId={channelId} />
          </Line>
          <Line>
            {preview ? <Preview>{parsePreview(undefined, xmlUnescape(preview))}</Preview> : null}
            {lastSent ? <Time>{formatRecentTime(normalizeEpoch(lastSent), locale)}</Time> : null}
          </Line>
        </>
      }
      rightSlot={<Badge count={unreadMessages} testID="unread" />}
    />
  );
}
