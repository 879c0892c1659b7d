import {useNavigation} from '@react-navigation/native';
import {type ReactNode, useLayoutEffect} from 'react';

/** Shows buttons in the screen's header. Without `left`, the header keeps its "Back" button. */
export function useHeaderButtons({left, right}: {left?: ReactNode; right?: ReactNode}): void {
  const navigation = useNavigation();
  useLayoutEffect(() => {
    navigation.setOptions({
      headerLeft: left ? () => left : undefined,
      headerRight: right ? () => right : undefined,
    });
  }, [navigation, left, right]);
}
