import {FlashList, type FlashListProps, type FlashListRef} from '@shopify/flash-list';
import {type ComponentType, type ReactNode, type Ref, use} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {View} from 'react-native';
import {useGapEnd} from '#/core/device/useGapEnd';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {useRefreshControl} from '#/ui/states/useRefreshControl';
import {QuietText} from '#/ui/text/QuietText';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {EDGE, ROW_INSET, useBottomSpace} from './edges';
import {Absence, type FrameProps} from './Loaded';
import {hasNextPage, isBusy, isReadAgain, reload} from './loading';
import {IsInFront, IsUnseen} from './unseen';
import {useNextPage} from './useNextPage';

const Foot = styled.View`
  flex-flow: row wrap;
  align-items: center;
  justify-content: center;
  gap: ${space.mc};
  min-height: ${sizing(14)}px;
  padding: ${space.s} ${EDGE}px;
`;

function AskAgain({hasFailed, onPress}: {hasFailed: boolean; onPress: () => void}) {
  const {formatMessage} = useIntl();
  return (
    <Foot>
      {hasFailed && (
        <QuietText>
          <FormattedMessage {...sharedMessages.somethingWentWrong} />
        </QuietText>
      )}
      <Button variant="filled" color="alternative" onPress={onPress}>
        {formatMessage(hasFailed ? sharedMessages.retry : sharedMessages.showMore)}
      </Button>
    </Foot>
  );
}

type Taken =
  'data' | 'keyExtractor' | 'ListEmptyComponent' | 'ListFooterComponent' | 'onEndReached';

export interface LoadedListProps<Row> extends FrameProps, Omit<FlashListProps<Row>, Taken> {
  data: readonly Row[] | undefined;
  keyExtractor: (row: Row) => string;
  /** Beside each row: right for a `ListContent`; `EDGE` for a card, 0 for what fills the width. */
  rowInset?: number;
  /** Below the rows. */
  footer?: ReactNode;
  /** A `FlashList` made animated, where `onScroll` is an animated handler. */
  // biome-ignore lint/suspicious/noExplicitAny: an animated list's props only look different
  as?: ComponentType<any>;
  ref?: Ref<FlashListRef<Row>>;
}

/**
 * A loaded list with all that can become of it: placeholder, failed, empty, pulled down, next page.
 * Its `ListHeaderComponent` stays through all of these, and has the whole width.
 */
export function LoadedList<Row>({
  loading,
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
}: LoadedListProps<Row>) {
  const paddingBottom = useBottomSpace();
  const last = data?.at(-1);
  const hasRows = last !== undefined;
  const hasFailed = Boolean(loading.error);
  const nextPage = useNextPage(loading, data?.length ?? 0, hasRows ? keyExtractor(last) : '');
  const {refreshControl} = useRefreshControl({
    onRevalidate() {
      reload(loading);
      nextPage.askAnew();
    },
    isRevalidatingData: isBusy(loading),
    progressViewOffset,
  });

  const askAgain = () => (hasNextPage(loading) ? nextPage.ask() : reload(loading));
  const isUnseen = use(IsUnseen);
  const scrollsToTop = use(IsInFront);
  // What is still on its way may yet fail for want of the network that is back.
  useGapEnd(() => {
    if (hasFailed && hasRows) askAgain();
  }, !isUnseen && !isBusy(loading));

  if (isUnseen) return null;

  const drawFoot = () => {
    if (!hasRows) return null;
    // A list that is read again at each return shows no sign of it.
    if (loading.isLoading && (nextPage.isAsked || !isReadAgain(loading))) {
      return (
        <Foot>
          <ProgressIndicator />
        </Foot>
      );
    }
    if (!hasFailed && !nextPage.isStuck) return null;
    return <AskAgain hasFailed={hasFailed} onPress={askAgain} />;
  };
  const props: FlashListProps<Row> = {
    data,
    keyExtractor,
    renderItem: info => <View style={{paddingHorizontal: rowInset}}>{renderItem?.(info)}</View>,
    ListEmptyComponent: (
      <Absence
        loading={nextPage.isLooking ? {...loading, isLoading: true} : loading}
        empty={empty}
        placeholder={placeholder}
      />
    ),
    ListFooterComponent: (
      <>
        {drawFoot()}
        {footer}
      </>
    ),
    refreshControl,
    scrollsToTop,
    onEndReached: hasRows ? nextPage.onEndReached : null,
    onScrollBeginDrag(event) {
      if (nextPage.isStuck) nextPage.ask();
      onScrollBeginDrag?.(event);
    },
    // What is new at the top of a list would otherwise arrive out of sight.
    maintainVisibleContentPosition: {disabled: true},
    keyboardShouldPersistTaps: 'handled',
    contentContainerStyle: {paddingBottom, ...(contentContainerStyle as object)},
  };
  return <List {...props} {...listProps} />;
}
