import {useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {logout, unauth} from '#/auth/tokens/actions';
import {selectAccessToken} from '#/auth/tokens/selectors';
import {isClientError} from '#/core/rest/errors';
import {callWithSecrets} from '#/core/rest/secrets';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {sharedMessages} from '#/l10n/sharedMessages';
import {customerMessaging} from '#/platform/customerMessaging';
import {WideButton} from '#/ui/buttons/WideButton';
import {DangerButtons} from '#/ui/feedback/DangerButtons';
import {useModal} from '#/ui/feedback/useModal';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {RichFormattedMessage} from '#/ui/text/RichFormattedMessage';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';
import {deleteUserV2} from '#/users/data/user/api';
import {FormField} from '../shared/SettingsForm';
import {isAccountDeleted} from './isAccountDeleted';

const Content = styled.View`
  align-self: stretch;
  gap: ${space.m};
`;
const ModalText = styled(Text)`
  color: ${white.highEmphasis};
`;

/**
 * The content of the dialog. Closing the dialog discards the password, because only this component
 * stores it.
 */
function DeleteAccountForm() {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const {showServerError, showConfirmation} = useResultToasts();
  const userId = useAppSelector(selectCurrentUserId);
  const {getState} = useStore<RootState>();
  const [password, setPassword] = useState('');
  const [isLoading, setLoading] = useState(false);
  /** Whether an earlier attempt got no clear response and might have deleted the account. */
  const isResultUnknown = useRef(false);

  async function deleteAccount() {
    const token = selectAccessToken(getState());
    if (!userId || !token) return;
    const session = getSessionNumber();
    const isSignedIn = () => session === getSessionNumber();
    setLoading(true);
    // Call the API directly. The deletion can sign the player out, and dispatched mutations ignore
    // responses that arrive after a sign-out.
    const failure = await callWithSecrets([password], () => deleteUserV2({userId, password})).then(
      () => undefined,
      error => ({error}),
    );
    if (failure && !isClientError(failure.error)) isResultUnknown.current = true;
    const isDeleted =
      !failure || (isResultUnknown.current && (await isAccountDeleted(session, token)));
    setLoading(false);
    if (!isDeleted) {
      if (isSignedIn()) showServerError(failure.error);
      return;
    }
    // The deletion might have signed the player out. If another player has signed in since, leave
    // that player signed in.
    if (!isSignedIn() && selectAccessToken(getState())) return;
    showConfirmation(formatMessage(sharedMessages.deleteAccountSuccess));
    // Stop the notifications that Braze sends. Our server's notifications stop when the sign-out
    // below deletes the phone's push token.
    customerMessaging.stopPushes();
    // Dispatch `logout` first. Otherwise `unauth` would keep the player's drafts on the device.
    dispatch(logout());
    dispatch(unauth());
  }
  return (
    <Content>
      <ModalText>
        <RichFormattedMessage {...sharedMessages.deleteAccountModalMessage} />
      </ModalText>
      <FormField
        label={formatMessage(sharedMessages.password)}
        secureInput
        value={password}
        onChangeText={setPassword}
      />
      <DangerButtons disabled={!password} isLoading={isLoading} onPress={deleteAccount}>
        {formatMessage(sharedMessages.deleteAccount)}
      </DangerButtons>
    </Content>
  );
}

export function DeleteAccountButton() {
  const title = useIntl().formatMessage(sharedMessages.deleteAccount);
  const {open: openModal} = useModal();
  return (
    <WideButton
      variant="text"
      color="alternative"
      onPress={() => openModal({title, showCloseButton: true, content: <DeleteAccountForm />})}
    >
      {title}
    </WideButton>
  );
}
