import {Image} from 'react-native';
import {splashScreen} from '#/platform/splashScreen';
import styled from '#/ui/theme/styled';
import {theme} from '#/ui/theme/tokens';

const Page = styled.View`
  flex: 1;
  align-items: center;
  justify-content: center;
  background-color: ${theme.body};
`;

/**
 * Shows the same image as the system's splash screen, and then hides the splash screen. Android 12
 * and 13 don't hide it automatically if the player leaves the app during the start.
 */
export const SplashImage = () => (
  <Page>
    <Image
      source={require('#/assets/app/splash.png')}
      style={{width: 160, height: 160}}
      fadeDuration={0}
      onLoadEnd={splashScreen.hide}
    />
  </Page>
);
