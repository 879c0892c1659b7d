/*
 * Shows the manual registration form as a screen of its own and goes back when the form is done.
 */
import type {ScreenProps} from '#/navigation/routes/params';
import {useGoBack} from '#/ui/header/useGoBack';
import {ManualRegistration} from './ManualRegistration';

export function ManualRegistrationScreen({route}: ScreenProps<'ManualRegistration'>) {
  const {gameId, isReconnect} = route.params;
  return <ManualRegistration gameId={gameId} isReconnect={isReconnect} onDone={useGoBack()} />;
}
