import {useNavigation} from '@react-navigation/native';

/** Returns a function that opens the page of a ranked team or player. */
export function useOpenRankedEntity() {
  const navigation = useNavigation();
  return (id?: string, type?: string) => {
    if (id) navigation.navigate(type === 'team' ? 'Team' : 'User', {id});
  };
}
