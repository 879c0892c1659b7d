import {NavigationContext} from '@react-navigation/native';
import {type ReactNode, use, useEffect, useEffectEvent, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {useOnResume} from '#/core/device/useOnResume';
import {openGameUrl} from '#/core/externalUrls';
import {trimObjectValues} from '#/core/payloads';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import {selectIsRegistering} from '#/games/data/accounts/selectors';
import type {OperationError} from '#/games/data/accounts/types';
import {translateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {refetch} from '#/ui/async/loadingState';
import {useShowRegisteredToast} from './RegistrationLayout';
import {useAccountLinker} from './useAccountLinker';
import {useRegistrationGame} from './useRegistrationGame';
import {validateFields} from './validateFields';

export interface ManualRegistrationOptions {
  gameId: string;
  isReconnect?: boolean;
  onDone?(): void;
}

export function useManualRegistration({gameId, isReconnect, onDone}: ManualRegistrationOptions) {
  const intl = useIntl();
  const screen = use(NavigationContext);
  const linker = useAccountLinker();
  const showRegisteredToast = useShowRegisteredToast();
  const {game, request} = useRegistrationGame(gameId);
  const isRegistering = useAppSelector(selectIsRegistering);
  const [values, setValues] = useState<Record<string, string>>({});
  const [errors, setErrors] = useState<ReactNode[]>([]);
  const fields = game?.fields ?? [];
  // Keyboards add a space after a suggested word, and a copied game ID can contain one.
  const trimmedValues = trimObjectValues(values);

  const isFinished = useRef(false);
  function onLinked() {
    if (isFinished.current) return;
    isFinished.current = true;
    showRegisteredToast();
    onDone?.();
  }
  // When the player reconnects a game, the game is already registered. Treat the game as
  // unregistered, because the form would close at once otherwise.
  const isRegistered = Boolean(game?.isRegistered) && !isReconnect;
  const finish = useEffectEvent(onLinked);
  useEffect(() => {
    if (isRegistered) finish();
  }, [isRegistered]);

  // While this app was offline or in the background, the player might have linked the game
  // elsewhere, for example in the game's own app. Refetch the game to find out.
  useOnResume(() => refetch(request));

  function onError({code}: OperationError) {
    const name = game?.shortName ?? gameId;
    const names = {game: name, platform: game?.platforms?.[0] ?? name};
    // Error texts can contain a link in `<a>` tags. Only the text of the link is shown here.
    const a = (words: ReactNode[]) => words.join('');
    setErrors([translateSafeMessage({intl, id: code, values: {...names, a}})]);
  }

  async function onGameUrl(url: string) {
    // Don't open the game if another screen has opened meanwhile, for example a found match.
    if (screen?.isFocused() === false) return;
    if (!(await openGameUrl(url)))
      setErrors([intl.formatMessage(sharedMessages.errorGameNotFound)]);
  }

  function register() {
    const fallback = intl.formatMessage(sharedMessages.somethingWentWrong);
    const validationErrors = validateFields(fields, trimmedValues, {locale: intl.locale, fallback});
    setErrors(validationErrors);
    if (validationErrors.length > 0) return;
    isFinished.current = false;
    const link = {game: gameId, params: trimmedValues, isReconnect};
    linker.linkGame(link, {onLinked, onError, onGameUrl});
  }

  return {
    game,
    request,
    fields,
    values,
    errors,
    isRegistered,
    isRegistering,
    allFieldsFilled: fields.length > 0 && fields.every(({name}) => getOwn(trimmedValues, name)),
    setValue: (name: string, text: string) => setValues(previous => ({...previous, [name]: text})),
    register,
  };
}
