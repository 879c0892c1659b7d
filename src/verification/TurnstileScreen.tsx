import {useNavigation} from '@react-navigation/native';
import {useEffect, useRef} from 'react';
import {setting} from '#/core/config/settings';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {HtmlPage} from '#/platform/HtmlPage';
import {captchaPage} from './captchaPage';
import {ModalPage} from './ModalPage';
import {useTurnstile} from './TurnstileProvider';

/** The captcha. It closes itself when it is solved. */
export function Turnstile() {
  const {setCaptchaToken} = useTurnstile();
  const navigation = useNavigation();
  const solved = useRef<string>(undefined);
  const takeToken = (token: string) => {
    if (solved.current) return;
    solved.current = token;
    navigation.goBack();
  };
  // Only once this screen is gone: whoever waits opens the next, which would close with this one.
  useEffect(
    () => () => {
      if (solved.current) setCaptchaToken(solved.current);
    },
    [setCaptchaToken],
  );
  const page = captchaPage({
    script: setting('__TURNSTILE_SCRIPT_URL__'),
    siteKey: setting('_TURNSTILE_SITEKEY_'),
  });
  return (
    <ModalPage>
      <HtmlPage
        html={page}
        baseUrl={setting('_ZELVAN_DOMAIN_')}
        onMessage={takeToken}
        // The captcha's own terms would take its place on an iPhone, and open unseen on Android.
        onLeave={deeplinkOrOpenUrl}
      />
    </ModalPage>
  );
}
