import {useIsFocused, useNavigation} from '@react-navigation/native';
import {useEffect} from 'react';

/** Goes back to the room. A screen that is covered waits, or it would close what covers it. */
export function useLeaveWhen(isDone: boolean): void {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  useEffect(() => {
    if (isDone && isFocused) navigation.goBack();
  }, [isDone, isFocused, navigation]);
}
