import type {ReactNode} from 'react';
import {Text} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import type {SocialProfile} from '#/feed/data/socialProfiles/types';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {SafeFormattedMessage, type Values} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import type {Activity, ActivityData} from '#/shell/activity/types';
import LargeText from '#/ui/text/Text';
import {usePressHandler} from './usePressHandler';

// These functions render parts of an activity's text. Use them only inside a `Text` component.

export const renderMessage = (key: MessageKey, values?: Values) => (
  <SafeFormattedMessage id={key} values={values} />
);

/** The server sends reasons such as "mic spam", but the keys of our texts look like "mic_spam". */
export const formatReason = (reason: string) => reason.replaceAll(' ', '_');

export const renderReason = (reason: string) => <SafeFormattedMessage id={formatReason(reason)} />;

/** Renders the type of a profile in the player's language, such as "team" or "tournament". */
export const renderProfileType = ({type}: SocialProfile) => <SafeFormattedMessage id={type} />;

export const Strong = ({children}: {children: ReactNode}) => (
  <LargeText size="large" weight="bold">
    {children}
  </LargeText>
);

interface NameProps {
  profile: SocialProfile;
  /** Shown instead of the profile's name. */
  name?: string;
}

/** Shows a player's name. A press opens the player's profile. */
export function PlayerName({profile, name}: NameProps) {
  const onPress = usePressHandler()({screen: 'User', params: {id: profile.id}});
  return (
    <LargeText size="large" weight="bold" onPress={onPress}>
      {name ?? profile.name}
    </LargeText>
  );
}

export const joinTexts = (first: ReactNode, second: ReactNode) => (
  <Text>
    {first} {second}
  </Text>
);

export const renderWithHeadline = (headline: MessageKey, text: ReactNode) =>
  joinTexts(<Strong>{renderMessage(headline)}</Strong>, text);

interface InteractorsTextArgs {
  activity: Activity;
  reference: SocialProfile;
  interactors: readonly SocialProfile[];
}

/** Renders texts such as "Ann liked your post" or "Ann and 4 others liked your post". */
export function makeInteractorsBasedText({activity, reference, interactors}: InteractorsTextArgs) {
  const [first, second] = interactors;
  if (!first) return null;
  const values = {
    name: <PlayerName profile={first} />,
    reference: reference.type,
    amount: activity.count - 1,
  };
  return (
    <SafeFormattedMessage id={`${activity.type}_${second ? 'many' : 'one'}`} values={values} />
  );
}

interface RegisteredGameProps {
  interactorName?: string;
  otherCount: number;
  game?: string;
}

const useGameName = (gameId?: string) =>
  useAppSelector(state => selectGameShortLabel(state, {gameId})) ?? gameId;

export function ReferredUserRegisteredGameMessage({
  interactorName: name,
  otherCount,
  game: gameId,
}: RegisteredGameProps) {
  const game = useGameName(gameId);
  return otherCount === 0
    ? renderMessage('referred_user_registered_game_one', {name, game})
    : renderMessage('referred_user_registered_game_many', {name, amount: otherCount, game});
}

/** Converts "silverElite" to "Silver Elite". */
export function unCamelCase(text: string): string {
  const spaced = text.replace(/(?!^)[A-Z]/g, ' $&');
  return spaced.charAt(0).toUpperCase() + spaced.slice(1);
}

export function SeasonEndReward({item_name, division, season_number, game: gameId}: ActivityData) {
  const game = useGameName(gameId);
  return renderMessage('youReceivedXForReachingXDivisionInXLeagueSeasonX', {
    item: item_name,
    divisionName: division ? unCamelCase(division) : '',
    seasonNumber: season_number,
    game,
  });
}
