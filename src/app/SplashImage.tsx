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
 * The same as the system's launch picture, which leaves as soon as this one is there: Android 12 and 13
 * would keep theirs above the app for good, once the player has left the app while it stands.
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
