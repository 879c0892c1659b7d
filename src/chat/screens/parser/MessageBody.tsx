import {useState} from 'react';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useOpenProfile} from '#/chat/screens/people/useOpenProfile';
import {MentionUriRoomValue} from '#/chat/state/messages/mentions';
import {makeSelectMentionByQuery} from '#/chat/state/messages/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {MessageMention, MessageText} from '#/ui/richtext/mixedDirection';
import styled from '#/ui/theme/styled';
import {blue, white} from '#/ui/theme/tokens';
import {makeParseMessageBody} from './parsers';
import type {RenderMention} from './rules';

const GroupMention = styled(MessageText)`
  color: ${white.full};
  background-color: ${blue[50]};
`;

/** A word with an "@": a mention only where the message says whom it names. */
export function ChatMention({messageId, text}: {messageId: string; text: string}) {
  const [selectMention] = useState(makeSelectMentionByQuery);
  const named = useAppSelector(state => selectMention(state, {messageId, query: text}));
  const me = useAppSelector(selectCurrentUserId);
  const openProfile = useOpenProfile();
  if (!named) return <MessageText>{text}</MessageText>;
  if (Object.hasOwn(MentionUriRoomValue, named)) return <GroupMention>{text}</GroupMention>;
  if (named === me) return <MessageMention>{text}</MessageMention>;
  return (
    <MessageMention accessibilityRole="link" onPress={() => openProfile(named)}>
      {text}
    </MessageMention>
  );
}

const renderMention: RenderMention = ({key, ...mention}) => <ChatMention key={key} {...mention} />;
const parse = makeParseMessageBody({renderMention});
const parseDimmed = makeParseMessageBody({renderMention, isLowEmphasis: true});

type Props = {
  messageId: string;
  /** Without escapes. */
  text: string;
  emojiBlacklist?: string[];
  isLowEmphasis?: boolean;
};

export function MessageBody({messageId, text, emojiBlacklist, isLowEmphasis}: Props) {
  return (isLowEmphasis ? parseDimmed : parse)({messageId, message: {emojiBlacklist}}, text);
}
