/*
 * Wraps `Loaded` in an animated scroll view, so that placeholder, failure and empty state can be
 * pulled down just like the content. Pulling down forces a new request through `reload`, and
 * `isBusy` tells the refresh control whether one is running.
 */
import type {ComponentProps} from 'react';
import Animated from 'react-native-reanimated';
import {useRefreshControl} from '#/ui/states/useRefreshControl';
import {useBottomSpace} from './edges';
import {Loaded, type LoadedProps} from './Loaded';
import {isBusy, reload} from './loading';

type Props<Data> = LoadedProps<Data> &
  Omit<ComponentProps<typeof Animated.ScrollView>, 'children'> & {progressViewOffset?: number};

/** A loaded page that scrolls, and is loaded again when it is pulled down. */
export function LoadedPage<Data>({
  loading,
  data,
  empty,
  placeholder,
  children,
  progressViewOffset,
  contentContainerStyle,
  ...scrollProps
}: Props<Data>) {
  const paddingBottom = useBottomSpace();
  const {refreshControl} = useRefreshControl({
    onRevalidate: () => reload(loading),
    isRevalidatingData: isBusy(loading),
    progressViewOffset,
  });
  // `scrollProps` come last and replace the props above them, while `contentContainerStyle` is
  // taken out first and merged, so the bottom padding survives unless the caller sets its own.
  return (
    <Animated.ScrollView
      refreshControl={refreshControl}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[{paddingBottom}, contentContainerStyle]}
      {...scrollProps}
    >
      <Loaded loading={loading} data={data} empty={empty} placeholder={placeholder}>
        {children}
      </Loaded>
    </Animated.ScrollView>
  );
}
