import {type ReactNode, useState} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {ErrorBoundary} from '#/ui/ErrorBoundary';

function RetryButton({onPress}: {onPress: () => void}) {
  const {formatMessage} = useIntl();
  return <Button onPress={onPress}>{formatMessage(sharedMessages.retry)}</Button>;
}

/**
 * Catches the errors of one tab, so that the others keep working. Tabs can't be closed and opened
 * again, so the error message has a retry button.
 */
export function TabErrorBoundary({children}: {children: ReactNode}) {
  const [attempt, setAttempt] = useState(0);
  return (
    <ErrorBoundary key={attempt} footer={<RetryButton onPress={() => setAttempt(attempt + 1)} />}>
      {children}
    </ErrorBoundary>
  );
}
