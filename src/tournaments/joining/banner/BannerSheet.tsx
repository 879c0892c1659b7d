import type {ComponentProps} from 'react';
import {useEffect, useEffectEvent, useRef} from 'react';
import {useDismissibleOverlay} from '#/ui/overlays';
import ActionSheet from '#/ui/sheets/ActionSheet';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import styled, {themeProps} from '#/ui/theme/styled';
import {theme} from '#/ui/theme/tokens';
import {Column} from '../layout';
import type {EJBottomSheet} from './context';
import {useTeamBanner} from './context';

/**
 * Returns the props that open and close one of the team banner's sheets. Only one sheet can be on
 * the screen, so the sheet opens once the previous one has closed. `onDismiss` is called when the
 * player dismisses the sheet, but not when another sheet replaces it.
 */
export function useBannerSheet(name: EJBottomSheet, onDismiss?: () => void) {
  const {currentBottomSheet, closeBottomSheet, sheetOnScreen, setSheetOnScreen} = useTeamBanner();
  const isCurrentSheet = currentBottomSheet === name;
  const isAnotherSheetOnScreen = sheetOnScreen !== undefined && sheetOnScreen !== name;
  const isVisible = isCurrentSheet && !isAnotherSheetOnScreen;
  const clearSheetOnScreen = () =>
    setSheetOnScreen(previous => (previous === name ? undefined : previous));

  const isOpening = isVisible && !sheetOnScreen;
  useEffect(() => {
    if (isOpening) setSheetOnScreen(() => name);
  }, [isOpening, name, setSheetOnScreen]);

  // The app can close all open sheets by itself, for example when a match is found. Don't call
  // `onDismiss` then, because it could open another sheet or a dialog.
  useDismissibleOverlay(isVisible, closeBottomSheet);

  // A realtime event can unmount an open sheet, for example when the team becomes complete. Reset
  // the banner's state, because the next sheet would otherwise wait for this one to close.
  const handleUnmount = useEffectEvent(() => {
    clearSheetOnScreen();
    if (isCurrentSheet && sheetOnScreen === name) closeBottomSheet();
  });
  const isUnmounted = useRef(false);
  useEffect(() => {
    isUnmounted.current = false;
    return () => {
      isUnmounted.current = true;
      handleUnmount();
    };
  }, []);

  return {
    isVisible,
    onClose() {
      // An unmounted sheet still reports that it has closed. Ignore this, because the player didn't
      // dismiss the sheet.
      if (isUnmounted.current) return;
      clearSheetOnScreen();
      if (isCurrentSheet) (onDismiss ?? closeBottomSheet)();
    },
  };
}

const Footer = styled(OptimizedSafeAreaView).attrs({disableTopSafeArea: true})`
  border-top-width: 1px;
  border-color: ${theme.alt1};
  background-color: ${theme.body};
`;

/** Has a darker background than other sheets, so that the rows of players stand out. */
export const BannerSheet = ({footer, ...props}: ComponentProps<typeof ActionSheet>) => (
  <ActionSheet
    enableScrollView
    style={{backgroundColor: theme.body(themeProps)}}
    footer={
      footer && (
        <Footer>
          <Column>{footer}</Column>
        </Footer>
      )
    }
    {...props}
  />
);
