/*
 * Provides the frame shared by the registration forms: notices, the game's icon and then the
 * form's own content, with room made for the keyboard. `AsyncContent` receives the request state
 * and the game, and passes the game on to the column. The outer container depends on whether the
 * form is on a screen or in a bottom sheet.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import type {RegistrationGame} from '#/games/data/accounts/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncContent} from '#/ui/async/AsyncContent';
import type {LoadingState} from '#/ui/async/loadingState';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';

const Column = styled.View`
  gap: ${space.m};
  padding: ${SCREEN_PADDING}px;
`;
/**
 * The radius is half of the width and height, 12 of 24 units, which makes a circle. `overflow:
 * hidden` clips the image to it.
 */
const IconHolder = styled.View`
  align-self: center;
  width: ${sizing(24)}px;
  height: ${sizing(24)}px;
  margin: ${space.s} 0;
  overflow: hidden;
  border-radius: ${sizing(12)}px;
  background-color: ${theme.alt1};
`;

/**
 * Returns a function because hooks must run during render, while a successful registration is only
 * known later, for example in an effect.
 */
export function useShowRegisteredToast() {
  const {formatMessage} = useIntl();
  const {showSuccess} = useResultToasts();
  return () => showSuccess(formatMessage(sharedMessages.gameRegistered));
}

type Props = {
  game?: RegistrationGame;
  request: LoadingState;
  /** Whether the content is in a bottom sheet, which has its own scroll view. */
  isBottomSheet?: boolean;
  /** Shown above the game's icon. */
  notices?: ReactNode;
  children: ReactNode;
};

export function RegistrationLayout({game, request, isBottomSheet, notices, children}: Props) {
  const {bottom} = useSafeAreaInsets();
  const content = (
    <AsyncContent request={request} data={game}>
      {({icon}) => (
        <Column>
          {notices}
          <IconHolder>
            <ZelvanFastImage source={{uri: icon}} contentFit="contain" style={{flex: 1}} />
          </IconHolder>
          {children}
        </Column>
      )}
    </AsyncContent>
  );
  // Don't stretch the content in a bottom sheet. Otherwise, the sheet couldn't move up with the
  // keyboard.
  if (isBottomSheet)
    return (
      <KeyboardAwareView style={{flex: undefined}} contentContainerStyle={{flex: undefined}}>
        {content}
      </KeyboardAwareView>
    );
  // With `handled`, a tap on a button works at once while the keyboard is open, instead of just
  // closing the keyboard. The bottom inset is padding inside the scroll view, so the last button
  // can be scrolled clear of the screen's edge.
  return (
    <KeyboardAwareView style={{flex: 1}}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{paddingBottom: bottom}}
      >
        {content}
      </ScrollView>
    </KeyboardAwareView>
  );
}
