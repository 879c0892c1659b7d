import {useNavigation} from '@react-navigation/native';

/** Opens whoever holds a place in a table: a team if its type says so, else a player. */
export function useOpenRankedEntity() {
  const navigation = useNavigation();
  return (id?: string, type?: string) => {
    if (id) navigation.navigate(type === 'team' ? 'Team' : 'User', {id});
  };
}
