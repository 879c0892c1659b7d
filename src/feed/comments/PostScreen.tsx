import {useIsFocused, useNavigationState} from '@react-navigation/native';
import type {FlashListRef} from '@shopify/flash-list';
import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectRequest} from '#/core/legacyRequests/selectors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {CommentEditor, type CommentEditorHandle} from '#/feed/composer/CommentEditor';
import type {Mention} from '#/feed/composer/postDataReducer';
import {makeFetchPostRequestId} from '#/feed/data/ids';
import {selectHasContent, selectPostProfileId} from '#/feed/data/selectors';
import {fetchPost} from '#/feed/data/socialActions';
import type {PostInFeed} from '#/feed/data/types';
import {ViewablePostsContext} from '#/feed/post/Attachments';
import {Post, PostDivider, PostLoading} from '#/feed/post/Post';
import {useScrollToNewItem} from '#/feed/post/useScrollToNewItem';
import {useTracking} from '#/feed/post/useTracking';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {ContentFallback} from '#/ui/async/AsyncContent';
import {AsyncList} from '#/ui/async/AsyncList';
import {getFallbackType, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {useGoBackWhen} from '#/ui/header/useGoBack';
import KeyboardDismissView from '#/ui/keyboard/KeyboardDismissView';
import {useAnyKeyboard} from '#/ui/keyboard/useAnyKeyboard';
import {Comment} from './Comment';
import {useComments} from './useComments';

export function PostScreen({route: {params}}: ScreenProps<'Post'>) {
  const {id, feedId, writeComment = false} = params;
  return id && feedId ? (
    <PostLoader key={id} id={id} feedId={feedId} writeComment={writeComment} refetchKey={params} />
  ) : null;
}

type Props = PostInFeed & {
  writeComment: boolean;
  /** Changes when the post is opened again, so that the open screen reloads its data. */
  refetchKey: object;
};

function PostLoader({id, feedId: requestedFeedId, writeComment, refetchKey}: Props) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const requestId = makeFetchPostRequestId(id);
  const request = useAppSelector(state => selectRequest(state, requestId));
  // The post might not be stored for the requested feed, for example if a link opened this screen.
  // Then use the feed in which the post was published, because `fetchPost` stores the post there.
  const feedId = useAppSelector(state =>
    [requestedFeedId, selectPostProfileId(state, {postId: id})].find(
      feedId => feedId && selectHasContent(state, {postId: id, feedId}),
    ),
  );

  const reloadPost = () => void dispatch(withRequestId(fetchPost.request)(requestId, id));
  const reloadOnOpen = useEffectEvent(reloadPost);
  // biome-ignore lint/correctness/useExhaustiveDependencies: reload when an open post is opened again
  useEffect(() => reloadOnOpen(), [refetchKey]);

  const [hasBeenShown, setHasBeenShown] = useState(false);
  if (feedId && !hasBeenShown) setHasBeenShown(true);
  // Android would crash if this page closed while the post's picture is open above it.
  const isPictureOpen = useNavigationState(({routes}) => routes.at(-1)?.name === 'ImagePreview');
  useGoBackWhen(hasBeenShown && !feedId && !isPictureOpen);

  if (feedId)
    return (
      <PostWithComments
        id={id}
        feedId={feedId}
        writeComment={writeComment}
        refetchKey={refetchKey}
        reloadPost={reloadPost}
      />
    );
  if (hasBeenShown) return null;
  const postRequest = {
    isLoading: !request || request.isFetching,
    error: request?.error,
    revalidate: reloadPost,
  };
  // Show "No results found" for a deleted post, not "No longer available".
  const isGone = getFallbackType(treatNotFoundAsGone(postRequest)) === 'gone';
  return (
    <ContentFallback
      request={isGone ? {...postRequest, error: undefined} : postRequest}
      placeholder={<PostLoading />}
      empty={{title: formatMessage(sharedMessages.noResultsFound)}}
    />
  );
}

function PostWithComments({
  id,
  feedId,
  writeComment,
  refetchKey,
  reloadPost,
}: Props & {reloadPost: () => void}) {
  const {ids, request} = useComments(id, refetchKey);
  const {isAnyKeyboardOpen} = useAnyKeyboard();
  const listRef = useRef<FlashListRef<string>>(null);
  const autoScroll = useScrollToNewItem(listRef, ids);
  const editorRef = useRef<CommentEditorHandle>(null);
  const reply = (author: Mention) => editorRef.current?.replyTo(author);

  const {trackPostViewed} = useTracking({id, feedId, singlePostView: true});
  const trackView = useEffectEvent(trackPostViewed);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another view if the post is opened again
  useEffect(() => trackView(), [refetchKey]);

  return (
    <ViewablePostsContext value={useIsFocused() ? [id] : []}>
      <AsyncList
        ref={listRef}
        onScrollBeginDrag={autoScroll.onScrollBeginDrag}
        request={{
          ...request,
          revalidate() {
            reloadPost();
            request.revalidate();
          },
        }}
        data={ids}
        keyExtractor={String}
        renderItem={({item}) => (
          // While a keyboard is open, the first tap on a comment only closes the keyboard.
          // Without `collapsable={false}`, phones would insert the comments' native views again.
          <KeyboardDismissView>
            <View pointerEvents={isAnyKeyboardOpen ? 'none' : 'auto'} collapsable={false}>
              <Comment id={item} feedId={id} onReplyPress={reply} />
            </View>
          </KeyboardDismissView>
        )}
        rowInset={0}
        onEndReachedThreshold={3}
        placeholder={<PlaceholderRows count={3} />}
        ListHeaderComponent={
          <>
            <Post
              id={id}
              feedId={feedId}
              singlePostView
              onCommentPress={() => editorRef.current?.focus()}
            />
            <PostDivider />
          </>
        }
      />
      <CommentEditor
        ref={editorRef}
        postId={id}
        autoFocus={writeComment}
        onSend={autoScroll.enable}
      />
    </ViewablePostsContext>
  );
}
