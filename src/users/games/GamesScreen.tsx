import {StackActions, useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {dispatchToOwnNavigator} from '#/navigation/navigationService';
import type {ScreenProps} from '#/navigation/routes/params';
import {AsyncList} from '#/ui/async/AsyncList';
import {ProfileGame} from './ProfileGame';
import {useVisibleGames} from './useVisibleGames';

/**
 * Lists all games of a player. Another screen can open this list to let the user choose a game.
 * Then `callSource` is the name of that screen, and pressing a game returns there.
 */
export function GamesScreen({route}: ScreenProps<'Games'>) {
  const {id, callSource} = route.params ?? {};
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const playerId = useAppSelector(state => id ?? selectCurrentUserId(state));
  const {gameIds, request} = useVisibleGames(id);
  if (!playerId) return null;
  const createSelectHandler = (selectedGame: string) =>
    callSource &&
    (() =>
      dispatchToOwnNavigator(
        navigation,
        StackActions.popTo(callSource, {selectedGame}, {merge: true}),
      ));
  return (
    <AsyncList
      request={request}
      data={gameIds}
      keyExtractor={gameId => gameId}
      renderItem={({item}) => (
        <ProfileGame
          id={playerId}
          gameId={item}
          showStats={callSource !== 'CreateTeam'}
          onPress={createSelectHandler(item)}
        />
      )}
      empty={{title: formatMessage(sharedMessages.noResultsFound)}}
    />
  );
}
