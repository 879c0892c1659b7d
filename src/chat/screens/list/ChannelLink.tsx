/*
 * Renders a row of the chat list: avatar, name, typing indicator, message preview, time and unread
 * badge. The exported component only sets up an error boundary, and the row inside it reads
 * everything from the store by channel id. Pressing the row opens the conversation. Rooms and
 * chats with a single user share the layout and differ in their avatar.
 */
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {Composing} from '#/chat/screens/channel/Composing';
import {useChannelName} from '#/chat/screens/channel/useChannelName';
import {makePreviewParser} from '#/chat/screens/parser/parsers';
import {UserAvatar} from '#/chat/screens/people/UserAvatar';
import {jidNodeToGuid} from '#/chat/state/addressing/channelIds';
import {isRoomType} from '#/chat/state/addressing/channelTypes';
import {selectChannelType} from '#/chat/state/channels/selectors';
import {selectChannelCounters} from '#/chat/state/counters/selectors';
import type {WithChannelId} from '#/chat/state/ids';
import {normalizeEpoch} from '#/chat/state/messages/normalizeEpoch';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {useNow} from '#/core/hooks/useNow';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {formatRecentTime} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openMessagesScreen} from '#/navigation/slice';
import {selectTeamAvatar} from '#/teams/data/selectors';
import {Avatar} from '#/ui/avatar/Avatar';
import {Badge} from '#/ui/avatar/Badge';
import {VerifiedName} from '#/ui/display/VerifiedName';
import {ErrorBoundary} from '#/ui/ErrorBoundary';
import {CanEmojiBeCutOffContext} from '#/ui/emoji/Emoji';
import ListContent from '#/ui/surfaces/ListContent';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {selectIsVerified} from '#/users/data/summaries/selectors';

const RowLine = styled.View`
  align-self: stretch;
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

/**
 * A long preview shrinks and is cut off after one line, whereas the time next to it keeps its full
 * width.
 */
const Preview = styled(Text).attrs({numberOfLines: 1})`
  flex-shrink: 1;
  opacity: 0.7;
`;

const TimeText = styled(Text).attrs({size: 'small'})`
  flex-shrink: 0;
  color: ${white.mediumEmphasis};
`;

/**
 * Shared by users and rooms, so that the text starts at the same position in both kinds of rows.
 */
const AVATAR_SIZE = sizing(12);

/**
 * Created once for the module, so that rows don't build a new parser on every render.
 */
const parsePreview = makePreviewParser();

/** One conversation in the list of chats. */
export function ChannelLink({channelId}: WithChannelId) {
  // Formatted outside the boundary, so that the text is ready when the row fails.
  const message = useIntl().formatMessage(sharedMessages.chatPreviewError);
  // The list reuses row components for other chats. The key mounts a new boundary for each
  // channel, because an error caught for one chat would otherwise remain visible for the next.
  return (
    <ErrorBoundary key={channelId} inline message={message}>
      <ChatRow channelId={channelId} />
    </ErrorBoundary>
  );
}

/**
 * Separate from `ChannelLink`, because an error boundary catches errors only from components below
 * it, not from the one that renders it.
 */
function ChatRow({channelId}: WithChannelId) {
  const dispatch = useAppDispatch();
  const name = useChannelName(channelId);
  const channelType = useAppSelector(state => selectChannelType(state, {channelId}));
  // In a chat with one other user, the channel id is also that user's id. The avatar below relies
  // on this, too.
  const verified = useAppSelector(state => selectIsVerified(state, {userId: channelId}));
  const counters = useAppSelector(state => selectChannelCounters(state, {channelId}));
  // A channel may have no counters yet. The row then shows just its name and avatar, with a count
  // of 0 for the badge and neither preview nor time.
  const {preview, lastSent, unreadMessages = 0} = counters ?? {};
  return (
    <ListContent
      testID="chat"
      onPress={() => dispatch(openMessagesScreen({channelId, channelType}))}
      leftSlot={
        isRoomType(channelType) ? (
          <RoomAvatar channelId={channelId} />
        ) : (
          <UserAvatar userId={channelId} size={AVATAR_SIZE} />
        )
      }
      middleSlot={
        <>
          <RowLine>
            <View style={{flexShrink: 1}}>
              <VerifiedName name={name} verified={verified} />
            </View>
            <Composing channelId={channelId} />
          </RowLine>
          <RowLine>
            {preview ? (
              <CanEmojiBeCutOffContext value={true}>
                <Preview>{parsePreview(undefined, xmlUnescape(preview))}</Preview>
              </CanEmojiBeCutOffContext>
            ) : null}
            {lastSent ? <LastMessageTime time={normalizeEpoch(lastSent)} /> : null}
          </RowLine>
        </>
      }
      rightSlot={<Badge count={unreadMessages} testID="unread" />}
    />
  );
}

/** A separate component, so that only the time is rendered again every minute. */
const LastMessageTime = ({time}: {time: number}) => (
  <TimeText>{formatRecentTime(time, useNow(), useIntl().locale)}</TimeText>
);

/** The avatar of the room's team, without an online status. */
function RoomAvatar({channelId}: WithChannelId) {
  // The room's id contains the team's id, so the crest can be looked up without first loading the
  // channel.
  const teamId = jidNodeToGuid(channelId).guid;
  const crest = useAppSelector(state => selectTeamAvatar(state, {teamId}));
  return <Avatar src={crest} size={AVATAR_SIZE} />;
}
