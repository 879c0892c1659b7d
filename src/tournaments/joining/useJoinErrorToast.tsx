import {useNavigation} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {Children, isValidElement} from 'react';
import {useIntl} from 'react-intl';
import {getErrorMessage, getServerError, isApiError} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {capitalize} from '#/navigation/header/TranslatedHeaderTitle';
import {getError, type JoinError} from '#/tournaments/data/joining/joinErrors';
import Button from '#/ui/buttons/Button';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useToast} from '#/ui/feedback/useToast';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';

type PropsWithChildren = {children?: ReactNode};

/**
 * Converts a description to route params, which can't contain React elements. Bold passages are the
 * only elements in these descriptions.
 */
const toTextPassages = (description: ReactNode) =>
  Children.toArray(description).map(passage =>
    isValidElement<PropsWithChildren>(passage)
      ? {bold: toPlainText(passage.props.children)}
      : String(passage),
  );

/** Removes the formatting, because native alerts can only show plain text. */
const toPlainText = (description: ReactNode): string =>
  toTextPassages(description)
    .map(passage => (typeof passage === 'string' ? passage : passage.bold))
    .join('');

const TOURNAMENT_FULL = 'comp_br28';

/** Shows players why they couldn't join a tournament or change their entry. */
export function useJoinErrorToast() {
  const intl = useIntl();
  const toast = useToast();
  const resultToasts = useResultToasts();
  const navigation = useNavigation();

  function parseError(error: unknown): JoinError {
    const serverError = getServerError(error);
    const message = serverError?.message || getErrorMessage(error, '');
    if (serverError || message) return getError({...serverError, message}, intl);
    const isOffline = isApiError(error) && !error.response;
    return {
      title: '',
      description: intl.formatMessage(
        isOffline ? sharedMessages.connectionLost : sharedMessages.uncaughtError,
      ),
    };
  }

  function getErrorTexts(error: unknown) {
    const {title, description} = parseError(error);
    return {title, description: toPlainText(description)};
  }

  function showToast(error: unknown): void {
    const {title, description} = parseError(error);
    resultToasts.showFailure(
      <TextBlock
        title={title || intl.formatMessage(sharedMessages.error)}
        subtitle={
          // A plain string would be rendered in a smaller size than the bold passages.
          <Subtitle style={{flexShrink: 1}}>{description}</Subtitle>
        }
      />,
    );
  }

  /**
   * Opens an error screen with `label` in its header. If the tournament is full, a toast is shown
   * instead and `onFull` is called.
   */
  function showErrorScreen(error: unknown, label: 'solo' | 'team', onFull?: () => void): void {
    const {title, description, code} = parseError(error);
    if (!navigation.isFocused()) {
      showToast(error);
      return;
    }
    if (code === TOURNAMENT_FULL) {
      toast.open({
        title: intl.formatMessage(sharedMessages.error_comp_br28_title),
        button: <Button onPress={toast.close}>{intl.formatMessage(sharedMessages.dismiss)}</Button>,
      });
      onFull?.();
      return;
    }
    navigation.navigate('ErrorScreen', {
      title: title || undefined,
      description: toTextPassages(description),
      // The text "solo" is in lower case in most languages.
      label: capitalize(intl.formatMessage(sharedMessages[label]), intl.locale),
    });
  }
  return {getErrorTexts, showToast, showErrorScreen};
}
