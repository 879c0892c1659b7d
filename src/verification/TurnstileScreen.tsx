import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import {getSetting} from '#/core/config/settings';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {HtmlPage} from '#/platform/HtmlPage';
import {useGoBackWhen} from '#/ui/header/useGoBack';
import {createCaptchaPage} from './createCaptchaPage';
import {ModalPage} from './ModalPage';
import {useTurnstile} from './TurnstileProvider';

/** Shows a captcha, and closes when the player has solved it. */
export function Turnstile() {
  const {setCaptchaToken} = useTurnstile();
  const [token, setToken] = useState<string>();
  // When this screen closes, the caller of `getCaptchaToken` opens the next screen. If another
  // screen is open above the captcha, don't close the captcha yet. Otherwise the next screen would
  // cover the screen that the player is using.
  const isFocused = useIsFocused();
  useGoBackWhen(isFocused && token !== undefined);
  // Submit the token only after this screen has closed. Otherwise closing the captcha would also
  // close the next screen. Don't submit the token if this screen was covered when it closed, because
  // a new captcha might have replaced it.
  const submitToken = useEffectEvent(() => {
    if (isFocused && token) setCaptchaToken(token);
  });
  useEffect(() => () => submitToken(), []);
  const page = createCaptchaPage({
    script: getSetting('__TURNSTILE_SCRIPT_URL__'),
    siteKey: getSetting('_TURNSTILE_SITEKEY_'),
  });
  return (
    <ModalPage>
      <HtmlPage
        html={page}
        baseUrl={getSetting('_ZELVAN_DOMAIN_')}
        onMessage={newToken => setToken(first => first ?? newToken)}
        // Open links such as the captcha's terms outside of this page. On iOS they would replace
        // the captcha, and on Android they would open invisibly.
        onOpenWindow={deeplinkOrOpenUrl}
      />
    </ModalPage>
  );
}
