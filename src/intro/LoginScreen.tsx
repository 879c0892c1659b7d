/*
 * Draws the logo, title and sign-in buttons at the bottom of the screen, over a background image.
 * The buttons hand over to `useLogin`, which opens the web page and handles the redirect, and
 * whose flags come back as button states. A failed sign-in is read from the store instead, because
 * the press handlers return no result. An invite code adds a preview above the buttons.
 */
import {useIntl} from 'react-intl';
import {Image, StyleSheet, View} from 'react-native';
import {selectHasSignInFailed} from '#/auth/tokens/selectors';
import {getSetting, isSettingEnabled} from '#/core/config/settings';
import {useAppSelector} from '#/core/store/hooks';
import {InvitePreview} from '#/invitations/InvitePreview';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useInviteCode} from '#/navigation/links/DynamicLinksProvider';
import {WideButton} from '#/ui/buttons/WideButton';
import {appIcons} from '#/ui/media/appIcons';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {ErrorText} from '#/ui/text/ErrorText';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, theme, white} from '#/ui/theme/tokens';
import {useLogin} from './useLogin';

const LOGO_SIZE = sizing(20);

/**
 * `flex-end` pushes the content to the bottom edge. The background image takes no part in this,
 * because it is positioned absolutely.
 */
const Page = styled.View`
  flex: 1;
  justify-content: flex-end;
  background-color: ${theme.body};
`;
const Content = styled(OptimizedSafeAreaView)`
  align-items: center;
`;
/**
 * `stretch` is needed because the parent centers its children, which would otherwise make this
 * column only as wide as its content.
 */
const Centered = styled.View`
  align-self: stretch;
  align-items: center;
  gap: ${space.m};
  padding: ${space.m};
`;
const Title = styled(Heading)`
  text-align: center;
`;
const Subtitle = styled(Text)`
  text-align: center;
  color: ${white.mediumEmphasis};
`;

/** Lets the player log in or sign up on the platform's own web page. */
export function LoginScreen() {
  const {formatMessage} = useIntl();
  // At most one of the two flags is set, since both derive from a single pending page. The button
  // of that page shows as loading and the other one is disabled.
  const {openLogin, openSignUp, bypassLogin, isLoggingIn, isSigningUp} = useLogin();
  const {inviteCode} = useInviteCode();
  const hasFailed = useAppSelector(selectHasSignInFailed);
  // Every value except exactly 'prod' is printed below the title. For example, 'staging' gives
  // "App points to staging".
  const environment = getSetting('__ZELVAN_ENV__');
  return (
    <Page>
      <Image
        source={appIcons.zelvan_login_background}
        resizeMode="cover"
        accessible={false}
        style={styles.background}
      />
      <Content>
        <Centered>
          <Image
            source={appIcons.zelvan_home_icon}
            accessible={false}
            style={{width: LOGO_SIZE, height: LOGO_SIZE}}
          />
          <Title isScreenTitle size={4}>
            {formatMessage(sharedMessages.appIntroTitle)}
          </Title>
          {environment !== 'prod' && <Subtitle>{`App points to ${environment}`}</Subtitle>}
          {inviteCode ? <InvitePreview code={inviteCode} /> : null}
          {hasFailed && <ErrorText>{formatMessage(sharedMessages.somethingWentWrong)}</ErrorText>}
          <View style={styles.buttons}>
            <WideButton isLoading={isSigningUp} disabled={isLoggingIn} onPress={openSignUp}>
              {formatMessage(sharedMessages.signUp)}
            </WideButton>
            {isSettingEnabled('__IS_TEST_ENV__') && (
              <WideButton onPress={bypassLogin}>Bypass login</WideButton>
            )}
            <WideButton
              variant="text"
              color="alternative"
              isLoading={isLoggingIn}
              disabled={isSigningUp}
              onPress={openLogin}
            >
              {formatMessage(sharedMessages.login)}
            </WideButton>
          </View>
        </Centered>
      </Content>
    </Page>
  );
}

/**
 * The background ends at 90% of the height, so the lowest tenth shows the body color of the page.
 */
const styles = StyleSheet.create({
  background: {position: 'absolute', top: 0, left: 0, width: '100%', height: '90%'},
  buttons: {alignSelf: 'stretch', gap: sizing(2)},
});
