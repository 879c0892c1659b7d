/*
 * Puts `AsyncContent` inside an animated scroll view, so that pulling to refresh also works while
 * a placeholder, error or empty state is shown.
 */
import type {ComponentProps} from 'react';
import Animated from 'react-native-reanimated';
import {useRefreshControl} from '#/ui/states/useRefreshControl';
import {AsyncContent, type AsyncContentProps} from './AsyncContent';
import {isFetching, refetch} from './loadingState';
import {useBottomPadding} from './screenPadding';

/**
 * The scroll view's own `children` type is dropped because here `children` is a function that
 * receives the loaded data.
 */
type Props<Data> = AsyncContentProps<Data> &
  Omit<ComponentProps<typeof Animated.ScrollView>, 'children'> & {progressViewOffset?: number};

/** A scrollable page of loaded content, with pull to refresh. */
export function AsyncScrollView<Data>({
  request,
  data,
  empty,
  placeholder,
  children,
  progressViewOffset,
  contentContainerStyle,
  ...scrollProps
}: Props<Data>) {
  const paddingBottom = useBottomPadding();
  const {refreshControl} = useRefreshControl({
    onRevalidate: () => refetch(request),
    isRevalidatingData: isFetching(request),
    progressViewOffset,
  });
  // `scrollProps` comes last, so a caller's prop replaces the default above it.
  // `contentContainerStyle` is taken out beforehand and merged, which keeps `flexGrow` and the
  // bottom padding unless the caller overrides them.
  return (
    <Animated.ScrollView
      refreshControl={refreshControl}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[{flexGrow: 1, paddingBottom}, contentContainerStyle]}
      {...scrollProps}
    >
      <AsyncContent request={request} data={data} empty={empty} placeholder={placeholder}>
        {children}
      </AsyncContent>
    </Animated.ScrollView>
  );
}
