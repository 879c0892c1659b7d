import {type ReactNode, useEffect, useEffectEvent, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {useOnResume} from '#/core/device/useOnResume';
import {openGameUrl} from '#/core/externalUrls';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import {selectIsRegistering} from '#/games/data/accounts/selectors';
import type {OperationError} from '#/games/data/accounts/types';
import {translateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {refetch} from '#/ui/async/loadingState';
import {useRegisteredToast} from './RegistrationFrame';
import {useLinker} from './useLinker';
import {useRegistrationGame} from './useRegistrationGame';
import {validateFields} from './validateFields';

export interface ManualRegistrationOptions {
  gameId: string;
  isReconnect?: boolean;
  onDone?(): void;
}

export function useManualRegistration({gameId, isReconnect, onDone}: ManualRegistrationOptions) {
  const intl = useIntl();
  const linker = useLinker();
  const toast = useRegisteredToast();
  const {game, loading} = useRegistrationGame(gameId);
  const isRegistering = useAppSelector(selectIsRegistering);
  const [values, setValues] = useState<Record<string, string>>({});
  const [problems, setProblems] = useState<ReactNode[]>([]);
  const fields = game?.fields ?? [];

  const isOver = useRef(false);
  function onLinked() {
    if (isOver.current) return;
    isOver.current = true;
    toast();
    onDone?.();
  }
  // Who reconnects has a registered game from the start.
  const isRegistered = Boolean(game?.isRegistered) && !isReconnect;
  const finish = useEffectEvent(onLinked);
  useEffect(() => {
    if (isRegistered) finish();
  }, [isRegistered]);

  // The link may have been finished in the game's own app, or while no push got through.
  useOnResume(() => refetch(loading));

  function onRefused({code}: OperationError) {
    const name = game?.shortName ?? gameId;
    const names = {game: name, platform: game?.platforms?.[0] ?? name};
    const a = (words: ReactNode[]) => words.join('');
    setProblems([translateSafeMessage({intl, id: code, values: {...names, a}})]);
  }

  async function onGameAddress(url: string) {
    if (!(await openGameUrl(url)))
      setProblems([intl.formatMessage(sharedMessages.errorGameNotFound)]);
  }

  function register() {
    const fallback = intl.formatMessage(sharedMessages.somethingWentWrong);
    const broken = validateFields(fields, values, {locale: intl.locale, fallback});
    setProblems(broken);
    if (broken.length > 0) return;
    isOver.current = false;
    const link = {game: gameId, params: values, isReconnect};
    linker.linkGame(link, {onLinked, onRefused, onGameAddress});
  }

  return {
    game,
    loading,
    fields,
    values,
    problems,
    isRegistered,
    isRegistering,
    allFieldsFilled: fields.length > 0 && fields.every(({name}) => getOwn(values, name)),
    type: (name: string, text: string) => setValues(typed => ({...typed, [name]: text})),
    register,
  };
}
