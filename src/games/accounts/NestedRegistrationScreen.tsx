/*
 * Shows a parent game's children as a screen, which counts as covered while it lacks focus so that
 * it doesn't close beneath a child's form.
 */
import {useIsFocused} from '@react-navigation/native';
import type {ScreenProps} from '#/navigation/routes/params';
import {useGoBack} from '#/ui/header/useGoBack';
import {NestedRegistration} from './NestedRegistration';

export const NestedRegistrationScreen = ({route}: ScreenProps<'NestedRegistration'>) => (
  <NestedRegistration
    gameId={route.params.gameId}
    isCovered={!useIsFocused()}
    onDone={useGoBack()}
  />
);
