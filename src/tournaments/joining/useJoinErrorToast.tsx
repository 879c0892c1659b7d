import {useNavigation} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {Children, isValidElement} from 'react';
import {useIntl} from 'react-intl';
import {getErrorMessage, getServerError, isApiError} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getError, type JoinError} from '#/tournaments/data/joining/joinErrors';
import Button from '#/ui/buttons/Button';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useToast} from '#/ui/feedback/useToast';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';

type Parent = {children?: ReactNode};

/** Routes take no elements: the only ones of a refusal are bold passages. */
const passagesOf = (description: ReactNode) =>
  Children.toArray(description).map(part =>
    isValidElement<Parent>(part) ? {bold: plainText(part.props.children)} : String(part),
  );

/** The phone's own alerts take texts alone. */
const plainText = (description: ReactNode): string =>
  passagesOf(description)
    .map(part => (typeof part === 'string' ? part : part.bold))
    .join('');

const TOURNAMENT_FULL = 'comp_br28';

/** Tells a player why a change of their entry has failed. */
export function useJoinErrorToast() {
  const intl = useIntl();
  const toast = useToast();
  const outcome = useResultToasts();
  const navigation = useNavigation();

  function read(error: unknown): JoinError {
    const refusal = getServerError(error);
    const message = refusal?.message || getErrorMessage(error, '');
    if (refusal || message) return getError({...refusal, message}, intl);
    const isOffline = isApiError(error) && !error.response;
    return {
      title: '',
      description: intl.formatMessage(
        isOffline ? sharedMessages.connectionLost : sharedMessages.uncaughtError,
      ),
    };
  }

  function describe(error: unknown) {
    const {title, description} = read(error);
    return {title, description: plainText(description)};
  }

  function showToast(error: unknown): void {
    const {title, description} = read(error);
    outcome.showFailure(
      <TextBlock
        title={title || intl.formatMessage(sharedMessages.error)}
        subtitle={
          // As large as its bold passages.
          <Subtitle style={{flexShrink: 1}}>{description}</Subtitle>
        }
      />,
    );
  }

  /** On a screen of that title. A full tournament is told in passing, and `onFull` follows. */
  function showScreen(error: unknown, label: 'solo' | 'team', onFull?: () => void): void {
    const {title, description, code} = read(error);
    if (!navigation.isFocused()) showToast(error);
    else if (code === TOURNAMENT_FULL) {
      toast.open({
        title: intl.formatMessage(sharedMessages.error_comp_br28_title),
        button: <Button onPress={toast.close}>{intl.formatMessage(sharedMessages.dismiss)}</Button>,
      });
      onFull?.();
    } else {
      navigation.navigate('ErrorScreen', {
        title: title || undefined,
        description: passagesOf(description),
        label: intl.formatMessage(sharedMessages[label]),
      });
    }
  }
  return {describe, showToast, showScreen};
}
