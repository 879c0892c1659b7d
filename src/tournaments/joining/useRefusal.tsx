/*
 * Turns a failed request into texts and shows them as a toast or on the error screen. Both ways
 * start with `describe`, which prefers the reason given by the service and otherwise falls back to
 * a general text. The description is reduced to a plain string there, so callers never handle
 * React elements.
 */
import {useNavigation} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {Children, isValidElement} from 'react';
import {useIntl} from 'react-intl';
import {isApiError, serviceError} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getError} from '#/tournaments/data/joining/joinErrors';
import Button from '#/ui/buttons/Button';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {useToast} from '#/ui/feedback/useToast';
import TextBlock from '#/ui/text/TextBlock';

type Parent = {children?: ReactNode};

/** Routes and the phone's own alerts take texts alone. */
const plainText = (node: ReactNode): string =>
  Children.toArray(node)
    .map(part => (isValidElement<Parent>(part) ? plainText(part.props.children) : String(part)))
    .join('');

/**
 * The one error code that `showScreen` treats differently from the rest.
 */
const TOURNAMENT_FULL = 'comp_br28';

/** Tells a player why a change of their entry has failed. */
export function useRefusal() {
  const intl = useIntl();
  const toast = useToast();
  const outcome = useOutcome();
  const navigation = useNavigation();

  // The title may be empty. `showToast` then puts a general one in its place, and `showScreen`
  // passes undefined.
  function describe(error: unknown): {title: string; description: string; code?: string} {
    const refusal = serviceError(error);
    if (refusal) {
      const {title, description, code} = getError(refusal, intl);
      return {title, description: plainText(description), code};
    }
    // An API error without a response means that no answer arrived, which is reported as a lost
    // connection. Other errors get the general text.
    const isOffline = isApiError(error) && !error.response;
    return {
      title: '',
      description: intl.formatMessage(
        isOffline ? sharedMessages.connectionLost : sharedMessages.uncaughtError,
      ),
    };
  }

  function showToast(error: unknown): void {
    const {title, description} = describe(error);
    outcome.failed(
      <TextBlock
        title={title || intl.formatMessage(sharedMessages.error)}
        subtitle={description}
      />,
    );
  }

  /** On a screen of that title. A full tournament is told in passing, and `onFull` follows. */
  function showScreen(error: unknown, label: 'solo' | 'team', onFull?: () => void): void {
    const {title, description, code} = describe(error);
    // This check comes first, so once the user has left the screen, even a full tournament gives
    // only the ordinary toast and `onFull` isn't called.
    if (!navigation.isFocused()) showToast(error);
    else if (code === TOURNAMENT_FULL) {
      toast.open({
        title: intl.formatMessage(sharedMessages.error_comp_br28_title),
        button: <Button onPress={toast.close}>{intl.formatMessage(sharedMessages.dismiss)}</Button>,
      });
      // Runs right after the toast is opened, without waiting for it to be dismissed.
      onFull?.();
    } else {
      navigation.navigate('ErrorScreen', {
        title: title || undefined,
        description,
        label: intl.formatMessage(sharedMessages[label]),
      });
    }
  }
  return {describe, showToast, showScreen};
}
