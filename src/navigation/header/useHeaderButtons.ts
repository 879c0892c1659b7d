import {useNavigation} from '@react-navigation/native';
import {type ReactNode, useLayoutEffect} from 'react';

/** Puts a screen's buttons into its header. Without a left one there is the way back. */
export function useHeaderButtons({left, right}: {left?: ReactNode; right?: ReactNode}): void {
  const navigation = useNavigation();
  useLayoutEffect(() => {
    navigation.setOptions({
      headerLeft: left ? () => left : undefined,
      headerRight: right ? () => right : undefined,
    });
  }, [navigation, left, right]);
}
