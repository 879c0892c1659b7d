import {useScrollToTop} from '@react-navigation/native';
import type {FlashListRef} from '@shopify/flash-list';
import {Fragment, useRef} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {selectPostReferences} from '#/feed/data/selectors';
import type {ProfileRef} from '#/feed/data/types';
import {ViewablePostsContext} from '#/feed/post/Attachments';
import {Post, PostDivider, PostLoading} from '#/feed/post/Post';
import {useScrollToNewItem} from '#/feed/post/useScrollToNewItem';
import {AsyncList, type AsyncListProps} from '#/ui/async/AsyncList';
import {isFetching, type LoadingState} from '#/ui/async/loadingState';
import OfflineScreen from '#/ui/states/OfflinePage';
import {FeedFollowSuggestions} from './FollowSuggestions';
import {useFeed} from './useFeed';
import {useViewedPosts} from './useViewedPosts';

const SUGGESTIONS_ROW = 'followSuggestions';
const SUGGESTIONS_INDEX = 3;
/** The next page is loaded when the end of the list is this many screen heights away. */
const PRELOAD_SCREENS = 5;

const insertSuggestions = (ids: string[]) =>
  ids.length < SUGGESTIONS_INDEX
    ? ids
    : [...ids.slice(0, SUGGESTIONS_INDEX), SUGGESTIONS_ROW, ...ids.slice(SUGGESTIONS_INDEX)];

const PLACEHOLDER = Array.from({length: 8}, (_, row) => (
  // biome-ignore lint/suspicious/noArrayIndexKey: the placeholder rows never change
  <Fragment key={row}>
    <PostLoading />
    <PostDivider />
  </Fragment>
));

type Props = Partial<Omit<AsyncListProps<string>, 'request'>> & {
  /**
   * The profile whose feed is shown, or undefined for the home feed. If it changes, the `key` must
   * change too, because the component's state belongs to one feed.
   */
  profile?: ProfileRef;
  shouldFetchPosts?: boolean;
  /** The loading state of the list's header. Pull to refresh also reloads the header. */
  headerRequest?: LoadingState;
};

/** Shows the posts of the home feed or of a profile. */
export function Feed({
  profile,
  shouldFetchPosts = true,
  headerRequest,
  empty,
  ...otherListProps
}: Props) {
  const {feedId, ids, request, isOnline} = useFeed(profile, shouldFetchPosts);
  // `rows` must always be an array. FlashList still looks up rows that were just removed, and that
  // would throw if `data` were undefined.
  const rows = profile ? ids : insertSuggestions(ids);
  const {viewableIds, listProps} = useViewedPosts(feedId, rows);
  const store = useStore<RootState>();
  const listRef = useRef<FlashListRef<string>>(null);
  useScrollToTop(listRef);
  const {onScrollBeginDrag} = useScrollToNewItem(listRef, rows);

  const isOfflineAndEmpty = !isOnline && !ids.length && shouldFetchPosts;
  const combinedRequest: LoadingState = {
    ...request,
    isRevalidating:
      request.isRevalidating || (headerRequest && !ids.length && isFetching(headerRequest)),
    error: shouldFetchPosts ? request.error : headerRequest?.error,
    revalidate(options) {
      request.revalidate();
      headerRequest?.revalidate(options);
    },
  };
  return (
    <ViewablePostsContext value={viewableIds}>
      <AsyncList
        {...listProps}
        ref={listRef}
        onScrollBeginDrag={onScrollBeginDrag}
        request={
          isOfflineAndEmpty
            ? {isLoading: false, revalidate: combinedRequest.revalidate}
            : combinedRequest
        }
        data={rows}
        keyExtractor={String}
        // FlashList reuses the views of a row for other rows of the same type. Use the type of the
        // first attachment, because posts with the same kind of attachment consist of similar
        // views.
        getItemType={postId =>
          postId === SUGGESTIONS_ROW
            ? postId
            : (selectPostReferences(store.getState(), {postId})?.[0]?.type ?? 'text')
        }
        renderItem={({item, index}) =>
          item === SUGGESTIONS_ROW ? (
            <FeedFollowSuggestions />
          ) : (
            <>
              <Post id={item} feedId={feedId} position={index} />
              <PostDivider />
            </>
          )
        }
        rowInset={0}
        onEndReachedThreshold={PRELOAD_SCREENS}
        placeholder={PLACEHOLDER}
        empty={isOfflineAndEmpty ? <OfflineScreen /> : empty}
        {...otherListProps}
      />
    </ViewablePostsContext>
  );
}
