/*
 * Provides a callback that opens the "User" route for an id.
 */
import {useNavigation} from '@react-navigation/native';

export function useOpenProfile() {
  const navigation = useNavigation();
  return (id: string) => navigation.navigate('User', {id});
}
