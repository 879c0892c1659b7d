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
 * Replaces the system's splash screen with an identical image. Android 12 and 13 don't hide the
 * system's splash screen automatically if the player leaves the app while it is starting.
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
