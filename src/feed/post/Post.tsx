/*
 * Draws one post as a card: header, text, attachments, an optional view count and a row of
 * reaction buttons. The card receives only IDs and display options, and it and its parts read
 * their data from the store by ID, so a store update can rerender one part without new props from
 * the list. `post` is handed to the parts that depend on how the post is displayed, while the
 * reaction buttons get a reduced version. A tap on the card pushes the post's own screen, except
 * where the post is already shown alone. A placeholder built from the same containers stands in
 * during loading.
 */
import {StackActions, useNavigation} from '@react-navigation/native';
import {memo} from 'react';
import {FormattedMessage} from 'react-intl';
import {Pressable, View} from 'react-native';
import {selectIsFetching} from '#/core/legacyRequests/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {makeFetchPostRequestId} from '#/feed/data/ids';
import * as select from '#/feed/data/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {PlaceholderBar, PlaceholderCircle} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Author from '#/ui/display/Author';
import {VerifiedName} from '#/ui/display/VerifiedName';
import {PRESS_IN_HIGHLIGHT_DELAY} from '#/ui/surfaces/CardActionArea';
import {SecondaryText} from '#/ui/text/SecondaryText';
import styled from '#/ui/theme/styled';
import {black, sizing, space, theme} from '#/ui/theme/tokens';
import {Attachments} from './Attachments';
import {SensitiveTag, TimeAgo} from './elements';
import {PostBody} from './PostBody';
import {PostOptionsButton} from './PostOptionsButton';
import {CommentButton, LikeButton, RepostButton, ShareButton} from './reactions';
import {SocialInfo} from './SocialInfo';
import {useOpenSocialProfile} from './useOpenSocialProfile';
import type {DisplayedPost} from './useTracking';

/**
 * Used by both the real header and the placeholder, so that the header keeps its avatar size when
 * the post replaces the placeholder.
 */
export const AVATAR_SIZE = sizing(12);

const PostContainer = styled.View`
  gap: ${space.s};
  padding: ${space.mc} ${SCREEN_PADDING}px;
`;
const PostHeader = styled.View`
  flex-direction: row;
  align-items: flex-start;
  justify-content: space-between;
  gap: ${space.s};
`;
/**
 * The margin, unlike a padding, also insets the top border, so the line starts and ends at the
 * same distance from the edges as the padded content above it.
 */
const BorderedRow = styled.View`
  flex-direction: row;
  margin: 0 ${SCREEN_PADDING}px;
  border-top-width: 1px;
  border-top-color: ${theme.alt1};
`;

export const PostDivider = styled.View`
  height: ${space.s};
  background-color: ${black.full};
`;

/**
 * Name, avatar and time are each optional. If the selector finds no profile, the row still renders
 * and `openAuthor` receives that missing profile. Without a creation time, the subtext is left
 * out.
 */
function PostAuthor({post}: {post: DisplayedPost}) {
  const postId = post.id;
  const profile = useAppSelector(state => select.selectPostProfile(state, {postId}));
  const time = useAppSelector(state => select.selectPostCreatedAt(state, {postId}));
  const {openAuthor} = useOpenSocialProfile(post);
  return (
    <Pressable
      accessibilityRole="link"
      unstable_pressDelay={PRESS_IN_HIGHLIGHT_DELAY}
      style={{flexShrink: 1}}
      onPress={() => openAuthor(profile)}
    >
      <Author
        size={AVATAR_SIZE}
        avatar={profile?.avatar}
        title={<VerifiedName name={profile?.name} verified={profile?.verified} />}
        subtext={time ? <TimeAgo time={time} /> : undefined}
      />
    </Pressable>
  );
}

/**
 * Renders nothing unless the current state allows stats for the profile that owns this post. The
 * permission is looked up by profile, so the post ID is first resolved to its author's profile ID.
 */
function ViewCount({postId}: {postId: string}) {
  const canSeeStats = useAppSelector(state =>
    select.selectCanSeeStats(state, {profileId: select.selectPostProfileId(state, {postId})}),
  );
  const count = useAppSelector(state => select.selectViewsCount(state, {postId}));
  // While this post is being requested, a single space replaces the count. The row stays in place
  // and the old number isn't shown just before the new one arrives.
  const isRefetching = useAppSelector(state =>
    selectIsFetching(state, makeFetchPostRequestId(postId)),
  );
  if (!canSeeStats) return null;
  return (
    <BorderedRow style={{paddingVertical: sizing(3)}}>
      <SecondaryText>
        {isRefetching ? ' ' : <FormattedMessage {...sharedMessages.postViews} values={{count}} />}
      </SecondaryText>
    </BorderedRow>
  );
}

/**
 * Without `isComment`, the parts below take their branches for posts: `PostBody` uses the large
 * text size and the post limit, and `Attachments` looks for `id` rather than `feedId` among the
 * visible posts.
 */
type Props = Omit<DisplayedPost, 'isComment'> & {
  /** Called by the comment button. Without this callback, the button opens the post. */
  onCommentPress?: () => void;
};

function PostCard({id, feedId, position, singlePostView, onCommentPress}: Props) {
  const navigation = useNavigation();
  const hasContent = useAppSelector(state => select.selectHasContent(state, {postId: id, feedId}));
  const isSensitive = useAppSelector(state =>
    select.selectPostIsObjectionable(state, {postId: id}),
  );
  // This return must stay below the hooks, because React needs the same hooks on each render and
  // the content can appear or vanish while the card is mounted. `useViewedPosts` checks the same
  // selector, so a post that renders nothing here isn't tracked as viewed.
  if (!hasContent) return null;
  const post = {id, feedId, position, singlePostView};
  // Omit `position` and `singlePostView`, so that analytics events are the same on every screen.
  const postForReactions = {id, feedId};
  const openPost = () => {
    // Ignore the second of two quick taps. Otherwise, the post would be opened twice.
    if (navigation.isFocused()) navigation.dispatch(StackActions.push('Post', {id, feedId}));
  };
  // A `Pressable` is one accessibility element by default, which would hide the author link and
  // the buttons inside it from screen readers. `accessible={false}` exposes them separately, and
  // `tabIndex={-1}` keeps the card itself out of the keyboard's tab order.
  return (
    <Pressable
      testID="post"
      accessible={false}
      tabIndex={-1}
      unstable_pressDelay={PRESS_IN_HIGHLIGHT_DELAY}
      onPress={singlePostView ? undefined : openPost}
    >
      <PostContainer>
        <SocialInfo post={post} />
        <PostHeader>
          <PostAuthor post={post} />
          <PostOptionsButton post={post} />
        </PostHeader>
        {isSensitive && <SensitiveTag />}
        <PostBody post={post} />
        <Attachments post={post} />
      </PostContainer>
      {singlePostView && <ViewCount postId={id} />}
      <BorderedRow>
        <CommentButton post={postForReactions} onPress={onCommentPress ?? openPost} />
        <RepostButton post={postForReactions} />
        <LikeButton post={postForReactions} />
        <ShareButton post={postForReactions} />
      </BorderedRow>
    </Pressable>
  );
}

/**
 * Without `memo`, a list would rerender all its rows whenever it loads a page. React Compiler
 * doesn't prevent that.
 */
export const Post = memo(PostCard);

/**
 * The fixed bar widths only imitate a header with two lines and a text with three. `aria-busy`
 * marks the block as loading for assistive technology.
 */
export const PostLoading = () => (
  <PostContainer aria-busy testID="placeholder">
    <PostHeader style={{alignItems: 'center'}}>
      <PlaceholderCircle $size={AVATAR_SIZE} />
      <View style={{flex: 1}}>
        <PlaceholderBar $width={124} />
        <PlaceholderBar $width={60} />
      </View>
    </PostHeader>
    <View>
      <PlaceholderBar $width="100%" />
      <PlaceholderBar $width="55%" />
      <PlaceholderBar $width="70%" />
    </View>
  </PostContainer>
);
