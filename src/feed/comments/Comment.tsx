/*
 * Renders one comment of a post as a list row. The row receives only IDs and reads its content,
 * author, time and sensitivity from the store, so it updates by itself when these change. It then
 * passes one `comment` object to the shared post components, which draw the body, attachments,
 * options and reactions. Replying goes the other way: the row reports the author to its parent,
 * which owns the comment editor.
 */
import {memo} from 'react';
import {Pressable, View} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import type {Mention} from '#/feed/composer/postDataReducer';
import * as select from '#/feed/data/selectors';
import type {PostInFeed} from '#/feed/data/types';
import {Attachments} from '#/feed/post/Attachments';
import {SensitiveTag, TimeAgo} from '#/feed/post/elements';
import {AVATAR_SIZE} from '#/feed/post/Post';
import {PostBody} from '#/feed/post/PostBody';
import {PostOptionsButton} from '#/feed/post/PostOptionsButton';
import {CommentButton, LikeButton} from '#/feed/post/reactions';
import {SocialInfo} from '#/feed/post/SocialInfo';
import {useOpenSocialProfile} from '#/feed/post/useOpenSocialProfile';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {PRESS_IN_HIGHLIGHT_DELAY} from '#/ui/surfaces/CardActionArea';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';

const CommentContainer = styled.View`
  gap: ${space.s};
  margin: 0 ${SCREEN_PADDING}px;
  padding-top: ${space.mc};
  border-bottom-width: 1px;
  border-bottom-color: ${theme.alt1};
`;
const Row = styled.View`
  flex-direction: row;
  align-items: flex-start;
  gap: ${space.s};
`;
/**
 * Takes the width that the avatar or the options button leaves free in a `Row`.
 */
const Column = styled.View`
  flex: 1;
  gap: ${space.xs};
`;
/**
 * Wraps, so the time moves to the next line if it doesn't fit beside the name.
 */
const Byline = styled.View`
  flex-flow: row wrap;
  align-items: baseline;
  column-gap: ${space.s};
`;

type Props = PostInFeed & {onReplyPress: (author: Mention) => void};

function CommentRow({id, feedId, onReplyPress}: Props) {
  const comment = {id, feedId, isComment: true};
  // Looked up with the feed as well as the ID, whereas the selectors below need only the comment's
  // ID.
  const hasContent = useAppSelector(state => select.selectHasContent(state, {postId: id, feedId}));
  const author = useAppSelector(state => select.selectPostCreator(state, {postId: id}));
  const time = useAppSelector(state => select.selectPostCreatedAt(state, {postId: id}));
  const isSensitive = useAppSelector(state =>
    select.selectPostIsObjectionable(state, {postId: id}),
  );
  // Must stay above the early return, because React requires the same hooks in every render.
  const {openAuthor} = useOpenSocialProfile(comment);
  if (!hasContent) return null;
  // Does nothing until the author and its type are known, since a mention needs both. A missing
  // name becomes an empty nickname. In `PostScreen`, the callback makes the editor reply to this
  // author.
  const reply = () => {
    if (author?.type) onReplyPress({id: author.id, type: author.type, nickname: author.name ?? ''});
  };
  return (
    <CommentContainer testID="comment">
      <SocialInfo post={comment} />
      <Row>
        <Pressable
          accessibilityRole="link"
          accessibilityLabel={author?.name}
          unstable_pressDelay={PRESS_IN_HIGHLIGHT_DELAY}
          onPress={() => openAuthor(author)}
        >
          <Avatar src={author?.avatar} size={AVATAR_SIZE} />
        </Pressable>
        <Column>
          <Row>
            <Column>
              <Byline>
                <Text weight="bold" numberOfLines={1}>
                  {author?.name}
                </Text>
                <SecondaryText size="small">{time ? <TimeAgo time={time} /> : null}</SecondaryText>
              </Byline>
              {isSensitive && <SensitiveTag />}
              <PostBody post={comment} />
            </Column>
            <PostOptionsButton post={comment} />
          </Row>
          <Attachments post={comment} />
          <View style={{flexDirection: 'row', width: '50%'}}>
            <CommentButton post={comment} onPress={reply} />
            <LikeButton post={comment} />
          </View>
        </Column>
      </Row>
    </CommentContainer>
  );
}

/**
 * The `feedId` is the ID of the comment's post. Without `memo`, a list would rerender all its rows
 * whenever it loads a page. React Compiler doesn't prevent that.
 */
export const Comment = memo(CommentRow);
