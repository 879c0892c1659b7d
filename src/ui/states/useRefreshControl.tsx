import {NavigationContext} from '@react-navigation/native';
import {use, useEffect, useState} from 'react';
import {Platform} from 'react-native';
import {themeProps} from '#/ui/theme/styled';
import {theme, white} from '#/ui/theme/tokens';
import {RefreshControl} from './RefreshControl';

type RefreshOptions = {
  onRevalidate: () => void;
  /** Whether the data is being reloaded. The spinner is hidden when this becomes false. */
  isRevalidatingData: boolean;
  /** Moves the spinner down by this many px if something covers the top of the list. */
  progressViewOffset?: number;
};

/**
 * Returns a pull-to-refresh control for a list, and a `revalidate` function that reloads the data
 * without a pull. `revalidate` shows the spinner unless `silenced` is true.
 *
 * Add `flexGrow: 1` to the list's `contentContainerStyle`. Otherwise, players couldn't pull down the
 * empty part of a short list on iPhones.
 */
export function useRefreshControl({
  onRevalidate,
  isRevalidatingData,
  progressViewOffset,
}: RefreshOptions) {
  const [isRefreshing, setRefreshing] = useState(false);
  useEffect(() => {
    if (isRefreshing && !isRevalidatingData) setRefreshing(false);
  }, [isRefreshing, isRevalidatingData]);
  const screen = use(NavigationContext);
  useEffect(() => {
    // If the spinner ended while another screen covers the list, iPhones would keep showing it.
    if (Platform.OS === 'ios') return screen?.addListener('blur', () => setRefreshing(false));
  }, [screen]);

  const revalidate = ({silenced = false}: {silenced?: boolean} = {}) => {
    if (!silenced) setRefreshing(true);
    onRevalidate();
  };
  const refreshControl = (
    <RefreshControl
      refreshing={isRefreshing}
      onRefresh={() => revalidate()}
      tintColor={white.full(themeProps)}
      colors={[theme.body(themeProps)]}
      progressViewOffset={progressViewOffset}
      style={Platform.OS === 'ios' && {zIndex: 5}}
    />
  );
  return {refreshControl, revalidate};
}
