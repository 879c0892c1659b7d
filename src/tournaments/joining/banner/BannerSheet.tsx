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
 * Shows a sheet while the banner names it, once the one before it has left. `onDismiss` is for the
 * player's swipe alone: a sheet that made way for another must not close that one.
 */
export function useBannerSheet(name: EJBottomSheet, onDismiss?: () => void) {
  const {currentBottomSheet, closeBottomSheet, sheetOnScreen, setSheetOnScreen} = useTeamBanner();
  const isCurrentSheet = currentBottomSheet === name;
  const isVisible = isCurrentSheet && (sheetOnScreen ?? name) === name;
  const clearSheetOnScreen = () =>
    setSheetOnScreen(currentSheet => (currentSheet === name ? undefined : currentSheet));

  const isEntering = isVisible && !sheetOnScreen;
  useEffect(() => {
    if (isEntering) setSheetOnScreen(() => name);
  }, [isEntering, name, setSheetOnScreen]);

  // One that gives way to a found match must lead to no other sheet, and to no question.
  useDismissibleOverlay(isVisible, closeBottomSheet);

  // A push can take a sheet away with its button, as when the team has become complete.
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
      // One that was taken away reports it later. That is no swipe, and must open nothing.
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

/** Darker than other sheets, so that the rows of players stand out. */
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
