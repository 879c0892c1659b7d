import {useState} from 'react';
import {useIntl} from 'react-intl';
import {authWithAccessToken} from '#/auth/account/api';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {unauth} from '#/auth/tokens/actions';
import {selectAccessToken} from '#/auth/tokens/selectors';
import {isRefusal, statusOf} from '#/core/rest/errors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {customerMessaging} from '#/platform/customerMessaging';
import {WideButton} from '#/ui/buttons/WideButton';
import {DangerButtons} from '#/ui/feedback/DangerButtons';
import {useModal} from '#/ui/feedback/useModal';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {RichFormattedMessage} from '#/ui/text/RichFormattedMessage';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';
import {useDeleteUserV2} from '#/users/data/user/hooks';
import {FormField} from '../shared/Form';

const Content = styled.View`
  align-self: stretch;
  gap: ${space.m};
`;
const ModalText = styled(Text)`
  color: ${white.highEmphasis};
`;

/** The login goes with its account: a token that was good a moment ago is turned down. */
const isAccountGone = (token: string): Promise<boolean> =>
  authWithAccessToken(token).then(
    () => false,
    error => [401, 404].includes(statusOf(error) ?? 0),
  );

/** Holds the password itself, which therefore goes when the dialog does. */
function Confirmation() {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const {tell} = useOutcome();
  const userId = useAppSelector(selectCurrentUserId);
  const token = useAppSelector(selectAccessToken);
  const {dispatchAndWait, isLoading} = useDeleteUserV2();
  const [password, setPassword] = useState('');

  async function deleteAccount() {
    if (!userId || !token) return;
    const success = formatMessage(sharedMessages.deleteAccountSuccess);
    const deletion = dispatchAndWait({userId, password}).catch(async error => {
      if (isRefusal(error) || !(await isAccountGone(token))) throw error;
    });
    if (!(await tell(deletion, success))) return;
    // There is no account left to ask for an end of its pushes. Signing out gives up the token.
    customerMessaging.stopPushes();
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
  const {open} = useModal();
  return (
    <WideButton
      variant="text"
      color="alternative"
      onPress={() => open({title, showCloseButton: true, content: <Confirmation />})}
    >
      {title}
    </WideButton>
  );
}
