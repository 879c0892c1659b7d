/*
 * Shows loading, notices and errors around the messages. `CenteredNotice` fills the place of the
 * list, whereas `Spinner` and `RetryBanner` are single rows that share one centered layout. The
 * banner holds no state: its parent does the retry and reports the progress through `isLoading`.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import KeyboardDismissView from '#/ui/keyboard/KeyboardDismissView';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';

const CenteredRow = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: center;
`;

/** Shows its content centered, in place of the messages. */
export const CenteredNotice = ({children}: {children: ReactNode}) => (
  <KeyboardDismissView contentContainerStyle={{justifyContent: 'center'}}>
    {children}
  </KeyboardDismissView>
);

export const Spinner = () => (
  <CenteredRow>
    <ProgressIndicator />
  </CenteredRow>
);

/**
 * Shrinking lets a long text wrap next to the retry button instead of pushing it out of the row.
 */
export const StreamNotice = styled(Text)`
  flex-shrink: 1;
  padding: 0 ${space.m};
  color: ${white.mediumEmphasis};
  text-align: center;
`;

/** Reports an error without replacing the existing content. */
export function RetryBanner({onRetry, isLoading}: {onRetry: () => void; isLoading?: boolean}) {
  const {formatMessage} = useIntl();
  // `onRetry` is called without the press event, so a callback with optional parameters doesn't
  // receive it by accident.
  return (
    <CenteredRow>
      <StreamNotice>{formatMessage(sharedMessages.somethingWentWrong)}</StreamNotice>
      <Button isLoading={isLoading} onPress={() => onRetry()}>
        {formatMessage(sharedMessages.retry)}
      </Button>
    </CenteredRow>
  );
}
