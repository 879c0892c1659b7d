import {useIntl} from 'react-intl';
import {selectIsPlatformRegistered} from '#/auth/currentUser/games';
import {getSetting} from '#/core/config/settings';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetPlatform} from '#/games/data/accounts/hooks';
import {
  selectIsRegistering,
  selectIsTokenExpiredForPlatform,
  selectPlatformImage,
} from '#/games/data/accounts/selectors';
import type {OperationError} from '#/games/data/accounts/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {links} from '#/platform/links';
import {showNativeConfirm} from '#/platform/nativeAlert';
import {refetch} from '#/ui/async/loadingState';
import {getError} from './getError';
import {useAccountLinker} from './useAccountLinker';
import {useRegistrationGame} from './useRegistrationGame';

export type RegistrationScreen = 'ManualRegistration' | 'NestedRegistration';

interface Options {
  gameId: string;
  /** The platform through which to link the game. Defaults to the game's first platform. */
  platform?: string;
  /** Whether the game is already linked and its account should be updated. */
  isReconnect?: boolean;
  /** Opens the form for linking a game that has no platforms. */
  openForm(form: RegistrationScreen): void;
}

/**
 * Returns the label and the press handler of a button that links a game. Games are linked through a
 * gaming platform, such as Steam, or by filling out a form.
 */
export function useRegisterGameButton({gameId, isReconnect, openForm, ...options}: Options) {
  const intl = useIntl();
  const linker = useAccountLinker();
  const {game, children, request} = useRegistrationGame(gameId);
  const platform = options.platform ?? game?.platforms?.[0];
  useGetPlatform(() => ({platform: skipIfMissing(platform)}), {force: true});
  const platformImage = useAppSelector(state => selectPlatformImage(state, {platform}));
  const isSignedInToPlatform = useAppSelector(state =>
    selectIsPlatformRegistered(state, platform ?? ''),
  );
  const isSignInExpired = useAppSelector(state =>
    selectIsTokenExpiredForPlatform(state, {platform}),
  );
  const isRegistering = useAppSelector(selectIsRegistering);

  async function onError(error: OperationError) {
    const {title, description: text} = getError(error, intl, platform ?? '');
    const cancelLabel = intl.formatMessage(sharedMessages.close);
    const confirmLabel = intl.formatMessage(sharedMessages.learnMore);
    if (await showNativeConfirm({title, text, cancelLabel, confirmLabel}))
      links.open(getSetting('GAME_REGISTRATION_SUPPORT_LINK'));
  }

  function onPress(): void {
    if (!platform) {
      // Without the game's record, the app doesn't know how the game is linked. Load the record
      // first.
      if (game) openForm(children.length > 0 ? 'NestedRegistration' : 'ManualRegistration');
      else refetch(request);
      return;
    }
    const gameLink = isReconnect ? {game: gameId, isReconnect} : {game: gameId, params: {platform}};
    if (!isSignedInToPlatform) linker.signIn({platform, nextLink: gameLink}, {onError});
    else if (isSignInExpired) linker.signIn({platform}, {onError});
    else linker.linkGame(gameLink, {onError});
  }

  const needsSignIn = platform && (!isSignedInToPlatform || isSignInExpired);
  const accountName = (needsSignIn ? platform : game?.shortName) ?? '';
  return {
    game,
    platformImage,
    label: intl.formatMessage(sharedMessages.connectX, {account: accountName}).trim(),
    isLoading: isRegistering || (!game && request.isLoading),
    onPress,
  };
}
