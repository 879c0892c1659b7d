/*
 * Shows a short preview of a player's games inside the profile. The visible game IDs come from
 * `useVisibleGames`, go to the prefetch hook, and then become rows that read the fetched stats
 * from the store. As long as there are no IDs, a fallback covers both requests on which the list
 * depends.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import type {RequestResultRecord} from '#/core/requests/createUseRequestHook';
import {sharedMessages} from '#/l10n/sharedMessages';
import {ContentFallback} from '#/ui/async/AsyncContent';
import {combineRequests, treatNotFoundAsEmpty} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import Divider from '#/ui/surfaces/Divider';
import {ProfileGame} from './ProfileGame';
import {usePrefetchStats} from './usePrefetchStats';
import {useVisibleGames} from './useVisibleGames';

const MAX_GAMES = 3;

type Props = {
  id: string;
  /** The request for the player's record, which contains the list of games. */
  userRequest: RequestResultRecord<unknown>;
};

/** Shows the first games of a player, and a button for the full list. */
export function ProfileGames({id, userRequest}: Props) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {gameIds, request} = useVisibleGames(id);
  // Receives all visible games, not only the ones in the preview. It must stay above the early
  // returns, because React needs the same hooks in every render.
  usePrefetchStats(id, gameIds);
  // An empty list alone doesn't prove that there are no games: `useVisibleGames` also returns one
  // while the active games are missing.
  if (!gameIds.length) {
    // If everything is loaded, the player has no games to show.
    if (userRequest.data && request.data) return null;
    return (
      <ContentFallback
        request={combineRequests(treatNotFoundAsEmpty(userRequest), request)}
        placeholder={<PlaceholderRows count={MAX_GAMES} hasHeading />}
      />
    );
  }
  // With 3 games there is no button. With 4, three rows and the button are shown.
  return (
    <View>
      <SectionHeading>{formatMessage(sharedMessages.games)}</SectionHeading>
      <View style={{paddingHorizontal: ROW_INSET, paddingBottom: ROW_INSET}}>
        {gameIds.slice(0, MAX_GAMES).map(gameId => (
          <ProfileGame key={gameId} id={id} gameId={gameId} />
        ))}
        {gameIds.length > MAX_GAMES && (
          <Button onPress={() => navigation.navigate('Games', {id})}>
            {formatMessage(sharedMessages.seeAllGames)}
          </Button>
        )}
      </View>
      <Divider />
    </View>
  );
}
