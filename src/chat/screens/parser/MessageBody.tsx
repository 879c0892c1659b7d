import {StyleSheet} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useOpenProfile} from '#/chat/screens/people/useOpenProfile';
import {findMentions, MentionUriRoomValue} from '#/chat/state/messages/mentions';
import type {Message} from '#/chat/state/messages/types';
import {useAppSelector} from '#/core/store/hooks';
import {HeightLimitedView, truncateText} from '#/ui/richtext/HeightLimitedView';
import {MessageMention, MessageText} from '#/ui/richtext/mixedDirection';
import styled from '#/ui/theme/styled';
import {blue, white} from '#/ui/theme/tokens';
import {makeParseMessageBody} from './parsers';
import type {RenderMention} from './rules';

const GroupMention = styled(MessageText)`
  color: ${white.full};
  background-color: ${blue[50]};
`;

/** Highlights a mention of a user, or of a group such as "@everyone". */
function ChatMention({text, mentionedId}: {text: string; mentionedId: string}) {
  const currentUserId = useAppSelector(selectCurrentUserId);
  const openProfile = useOpenProfile();
  const isGroupMention = Object.hasOwn(MentionUriRoomValue, mentionedId);
  if (isGroupMention) return <GroupMention>{text}</GroupMention>;
  if (mentionedId === currentUserId) return <MessageMention>{text}</MessageMention>;
  return (
    <MessageMention accessibilityRole="link" onPress={() => openProfile(mentionedId)}>
      {text}
    </MessageMention>
  );
}

const renderMention: RenderMention = ({key, ...mention}) => <ChatMention key={key} {...mention} />;
const parseBody = makeParseMessageBody({renderMention});
const parseLowEmphasisBody = makeParseMessageBody({renderMention, isLowEmphasis: true});

/** Twice the limit of our composer. Longer messages are cut off to keep the app responsive. */
const MAX_LENGTH = 4000;

const styles = StyleSheet.create({
  body: {
    // Makes the text only as wide as its longest line. Otherwise, in the mirrored layout for Arabic,
    // an English message would be at one edge of the screen and its author at the other.
    alignSelf: 'flex-start',
    // Without this limit, browsers wouldn't wrap a long word.
    maxWidth: '100%',
  },
});

type Props = Pick<Message, 'references' | 'emojiBlacklist'> & {
  /** The message body without XML escapes. */
  text: string;
  isLowEmphasis?: boolean;
};

export function MessageBody({text, references, emojiBlacklist, isLowEmphasis}: Props) {
  const visibleText = truncateText(text, MAX_LENGTH);
  const parseState = {mentions: findMentions(visibleText, references), message: {emojiBlacklist}};
  return (
    <HeightLimitedView style={styles.body}>
      {(isLowEmphasis ? parseLowEmphasisBody : parseBody)(parseState, visibleText)}
    </HeightLimitedView>
  );
}
