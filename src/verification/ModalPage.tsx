/*
 * Lays out a page that fills the screen, with a button that closes it above the given content.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {useCloseScreen} from '#/ui/hooks/useCloseOnEscape';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';

const Page = styled(OptimizedSafeAreaView)`
  flex: 1;
  background-color: ${theme.body};
`;
/**
 * The container is a sibling of `children`, so it takes up its own space and doesn't cover the
 * content.
 */
const CloseButtonContainer = styled.View`
  align-items: flex-start;
  margin: ${space.s} 0 0 ${space.s};
`;

/** A full-screen modal page with a "Close" button. */
export function ModalPage({children}: {children: ReactNode}) {
  const {formatMessage} = useIntl();
  // Closing is left to the shared hook, so this page needs no callback from its parent.
  const goBack = useCloseScreen();
  return (
    <Page>
      <CloseButtonContainer>
        <Button onPress={goBack} style={{alignSelf: 'flex-start'}}>
          {formatMessage(sharedMessages.close)}
        </Button>
      </CloseButtonContainer>
      {children}
    </Page>
  );
}
