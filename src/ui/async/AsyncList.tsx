import {FlashList, type FlashListProps, type FlashListRef} from '@shopify/flash-list';
import {type ComponentType, type ReactNode, type Ref, use} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {View} from 'react-native';
import {useOnResume} from '#/core/device/useOnResume';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {useRefreshControl} from '#/ui/states/useRefreshControl';
import {SecondaryText} from '#/ui/text/SecondaryText';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {ContentFallback, type ContentFallbackProps} from './AsyncContent';
import {hasNextPage, isFetching, isRefetching, refetch} from './loadingState';
import {ROW_INSET, SCREEN_PADDING, useBottomPadding} from './screenPadding';
import {CanRenderListsContext, IsInFrontContext} from './tabContexts';
import {useNextPage} from './useNextPage';

const ListFooter = styled.View`
  flex-flow: row wrap;
  align-items: center;
  justify-content: center;
  gap: ${space.mc};
  min-height: ${sizing(14)}px;
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

function RetryFooter({hasFailed, onPress}: {hasFailed: boolean; onPress: () => void}) {
  const {formatMessage} = useIntl();
  return (
    <ListFooter>
      {hasFailed && (
        <SecondaryText>
          <FormattedMessage {...sharedMessages.somethingWentWrong} />
        </SecondaryText>
      )}
      <Button variant="filled" color="alternative" onPress={onPress}>
        {formatMessage(hasFailed ? sharedMessages.retry : sharedMessages.showMore)}
      </Button>
    </ListFooter>
  );
}

type OwnListProps =
  'data' | 'keyExtractor' | 'ListEmptyComponent' | 'ListFooterComponent' | 'onEndReached';

export interface AsyncListProps<Row>
  extends ContentFallbackProps,
    Omit<FlashListProps<Row>, OwnListProps> {
  data: readonly Row[] | undefined;
  keyExtractor: (row: Row) => string;
  /**
   * Space on both sides of each row. The default fits a `ListContent`. Use `SCREEN_PADDING` for
   * cards and 0 for rows that fill the width.
   */
  rowInset?: number;
  /** Shown below the rows. */
  footer?: ReactNode;
  /** An animated `FlashList`, which is needed if `onScroll` is an animated handler. */
  // biome-ignore lint/suspicious/noExplicitAny: animated lists take the same props but declare other types
  as?: ComponentType<any>;
  ref?: Ref<FlashListRef<Row>>;
}

/**
 * A list that handles loading, errors, empty results, pull to refresh and paging. Its
 * `ListHeaderComponent` stays visible in all of these states and fills the whole width.
 */
export function AsyncList<Row>({
  request,
  data,
  empty,
  placeholder,
  rowInset = ROW_INSET,
  footer,
  as: List = FlashList,
  keyExtractor,
  renderItem,
  onScrollBeginDrag,
  progressViewOffset,
  contentContainerStyle,
  ...listProps
}: AsyncListProps<Row>) {
  const paddingBottom = useBottomPadding();
  const lastRow = data?.at(-1);
  const hasRows = lastRow !== undefined;
  const hasFailed = Boolean(request.error);
  const nextPage = useNextPage(request, data?.length ?? 0, hasRows ? keyExtractor(lastRow) : '');
  const {refreshControl} = useRefreshControl({
    onRevalidate() {
      refetch(request);
      nextPage.reset();
    },
    isRevalidatingData: isFetching(request),
    progressViewOffset,
  });

  const retry = () => (hasNextPage(request) ? nextPage.loadNextPage() : refetch(request));
  const canRender = use(CanRenderListsContext);
  const scrollsToTop = use(IsInFrontContext);
  // Retry after a reconnect, but first wait for requests that are in flight. They might fail
  // because of the lost connection and need a retry, too.
  useOnResume(() => {
    if (hasFailed && hasRows) retry();
  }, canRender && !isFetching(request));

  if (!canRender) return null;

  const renderFooter = () => {
    if (!hasRows) return null;
    // Show progress while more rows are loading, but not while the existing rows are refetched.
    const isLoadingMore = nextPage.hasRequestedMore || !isRefetching(request);
    if (request.isLoading && isLoadingMore) {
      return (
        <ListFooter>
          <ProgressIndicator />
        </ListFooter>
      );
    }
    if (!hasFailed && !nextPage.needsRetry) return null;
    return <RetryFooter hasFailed={hasFailed} onPress={retry} />;
  };
  const props: FlashListProps<Row> = {
    data,
    keyExtractor,
    renderItem: info => <View style={{paddingHorizontal: rowInset}}>{renderItem?.(info)}</View>,
    ListEmptyComponent: (
      <ContentFallback
        request={nextPage.isSkippingEmptyPages ? {...request, isLoading: true} : request}
        empty={empty}
        placeholder={placeholder}
      />
    ),
    ListFooterComponent: (
      <>
        {renderFooter()}
        {footer}
      </>
    ),
    refreshControl,
    scrollsToTop,
    onEndReached: hasRows ? nextPage.onEndReached : null,
    onScrollBeginDrag(event) {
      if (nextPage.needsRetry) nextPage.loadNextPage();
      onScrollBeginDrag?.(event);
    },
    // By default, visible rows would stay in place when rows are added at the top, so the player
    // wouldn't see the new rows.
    maintainVisibleContentPosition: {disabled: true},
    keyboardShouldPersistTaps: 'handled',
    contentContainerStyle: {flexGrow: 1, paddingBottom, ...(contentContainerStyle as object)},
  };
  return <List {...props} {...listProps} />;
}
