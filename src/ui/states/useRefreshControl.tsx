import {useEffect, useState} from 'react';
import {Platform, RefreshControl} from 'react-native';
import {themeProps} from '#/ui/theme/styled';
import {theme, white} from '#/ui/theme/tokens';

type RefreshOptions = {
  onRevalidate: () => void;
  /** True while the reload runs. */
  isRevalidatingData: boolean;
  /** How far below the top of the list its spinner stands, where something covers that. */
  progressViewOffset?: number;
};

/** Pulling a list down loads its data again; `revalidate` does the same, without the spinner when silenced. */
export function useRefreshControl({
  onRevalidate,
  isRevalidatingData,
  progressViewOffset,
}: RefreshOptions) {
  const [isRefreshing, setRefreshing] = useState(false);
  useEffect(() => {
    if (isRefreshing && !isRevalidatingData) setRefreshing(false);
  }, [isRefreshing, isRevalidatingData]);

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
