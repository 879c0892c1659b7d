import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {ROW_INSET} from '#/ui/loaded/edges';
import {PlaceholderRows} from '#/ui/loaded/PlaceholderRows';
import {SectionHeading} from '#/ui/loaded/SectionHeading';
import Divider from '#/ui/surfaces/Divider';
import {ProfileGame} from './ProfileGame';
import {useListedGames} from './useListedGames';
import {usePrefetchStats} from './usePrefetchStats';

const SHOWN = 3;

/** The first few of a player's games. `isLoading` is of their record. */
export function ProfileGames({id, isLoading}: {id: string; isLoading: boolean}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {gameIds, loading} = useListedGames(id);
  usePrefetchStats(id, gameIds);
  if (isLoading || loading.isLoading) return <PlaceholderRows count={SHOWN} hasHeading />;
  if (!gameIds.length) return null;
  return (
    <View>
      <SectionHeading>{formatMessage(sharedMessages.games)}</SectionHeading>
      <View style={{paddingHorizontal: ROW_INSET, paddingBottom: ROW_INSET}}>
        {gameIds.slice(0, SHOWN).map(gameId => (
          <ProfileGame key={gameId} id={id} gameId={gameId} />
        ))}
        {gameIds.length > SHOWN && (
          <Button onPress={() => navigation.navigate('Games', {id})}>
            {formatMessage(sharedMessages.seeAllGames)}
          </Button>
        )}
      </View>
      <Divider />
    </View>
  );
}
