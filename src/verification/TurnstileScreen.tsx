import {useIsFocused} from '@react-navigation/native';
import {useEffect, useEffectEvent, useState} from 'react';
import {getSetting} from '#/core/config/settings';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {HtmlPage} from '#/platform/HtmlPage';
import {useGoBackWhen} from '#/ui/header/useGoBack';
import {createCaptchaPage} from './createCaptchaPage';
import {ModalPage} from './ModalPage';
import {useTurnstile} from './TurnstileProvider';

/** The captcha. It closes itself when it is solved. */
export function Turnstile() {
  const {setCaptchaToken} = useTurnstile();
  const [token, setToken] = useState<string>();
  // Whoever waits for the token opens the next screen: not over what covers this one.
  useGoBackWhen(useIsFocused() && token !== undefined);
  // Only once this screen is gone: the next would close with it.
  const submitToken = useEffectEvent(() => {
    if (token) setCaptchaToken(token);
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
        // The captcha's own terms would take its place on an iPhone, and open unseen on Android.
        onOpenWindow={deeplinkOrOpenUrl}
      />
    </ModalPage>
  );
}
