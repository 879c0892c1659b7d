import {useNavigation} from '@react-navigation/native';

/** Every name and picture of a user leads to their profile. */
export function useOpenProfile() {
  const navigation = useNavigation();
  return (id: string) => navigation.navigate('User', {id});
}
