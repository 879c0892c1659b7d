import {StackActions, useNavigation} from '@react-navigation/native';

/** A screen that a link opened has nothing behind it: the app's tabs take its place. */
export function useGoBack() {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else {
      const parent = navigation.getParent() ?? navigation;
      parent.dispatch(StackActions.replace('App', {screen: 'TabBar'}));
    }
  };
}
