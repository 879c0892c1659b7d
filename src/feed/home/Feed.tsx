import {useScrollToTop} from '@react-navigation/native';
import type {FlashListRef} from '@shopify/flash-list';
import {Fragment, useRef} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {selectPostReferences} from '#/feed/data/selectors';
import type {ProfileRef} from '#/feed/data/types';
import {ViewablePosts} from '#/feed/post/Attachments';
import {Post, PostDivider, PostLoading} from '#/feed/post/Post';
import {useWrittenInSight} from '#/feed/post/useWrittenInSight';
import {AsyncList, type AsyncListProps} from '#/ui/async/AsyncList';
import {isFetching, type LoadingState} from '#/ui/async/loadingState';
import OfflineScreen from '#/ui/states/OfflinePage';
import {FeedFollowSuggestions} from './FollowSuggestions';
import {useFeed} from './useFeed';
import {useViewedPosts} from './useViewedPosts';

const SUGGESTIONS = 'followSuggestions';
const SUGGESTIONS_PLACE = 3;
/** The next page is asked for so many screens before the end. */
const LOOK_AHEAD = 5;

const withSuggestions = (ids: string[]) =>
  ids.length < SUGGESTIONS_PLACE
    ? ids
    : [...ids.slice(0, SUGGESTIONS_PLACE), SUGGESTIONS, ...ids.slice(SUGGESTIONS_PLACE)];

const PLACEHOLDER = Array.from({length: 8}, (_, row) => (
  // biome-ignore lint/suspicious/noArrayIndexKey: a row is its place
  <Fragment key={row}>
    <PostLoading />
    <PostDivider />
  </Fragment>
));

type Props = Partial<Omit<AsyncListProps<string>, 'loading'>> & {
  /** Without one it is the home feed. For another one, give the view another key. */
  profile?: ProfileRef;
  shouldFetchPosts?: boolean;
  /** What stands around the posts: a pull loads it too. */
  around?: LoadingState;
};

/** The posts of one feed. */
export function Feed({profile, shouldFetchPosts = true, around, empty, ...list}: Props) {
  const {feedId, ids, loading, isOnline} = useFeed(profile, shouldFetchPosts);
  // Never absent: the list looks up also those rows that have just gone.
  const rows = profile ? ids : withSuggestions(ids);
  const {viewable, listProps} = useViewedPosts(feedId, rows);
  const store = useStore<RootState>();
  const ref = useRef<FlashListRef<string>>(null);
  useScrollToTop(ref);
  const {onScrollBeginDrag} = useWrittenInSight(ref, rows);

  const isCutOff = !isOnline && !ids.length && shouldFetchPosts;
  const all: LoadingState = {
    ...loading,
    isRevalidating: loading.isRevalidating || (around && !ids.length && isFetching(around)),
    error: shouldFetchPosts ? loading.error : around?.error,
    revalidate(options) {
      loading.revalidate();
      around?.revalidate(options);
    },
  };
  return (
    <ViewablePosts value={viewable}>
      <AsyncList
        {...listProps}
        ref={ref}
        onScrollBeginDrag={onScrollBeginDrag}
        loading={isCutOff ? {isLoading: false, revalidate: all.revalidate} : all}
        data={rows}
        keyExtractor={String}
        // A row is handed on to a post of the same make, which needs the fewest new views.
        getItemType={postId =>
          postId === SUGGESTIONS
            ? postId
            : (selectPostReferences(store.getState(), {postId})?.[0]?.type ?? 'text')
        }
        renderItem={({item, index}) =>
          item === SUGGESTIONS ? (
            <FeedFollowSuggestions />
          ) : (
            <>
              <Post id={item} feedId={feedId} position={index} />
              <PostDivider />
            </>
          )
        }
        rowInset={0}
        onEndReachedThreshold={LOOK_AHEAD}
        placeholder={PLACEHOLDER}
        empty={isCutOff ? <OfflineScreen /> : empty}
        {...list}
      />
    </ViewablePosts>
  );
}
