import {createContext, type ReactNode, use, useRef, useState} from 'react';
import {navigationRef, openModal} from '#/navigation/navigationService';

interface Captcha {
  /** Resolves to the cached captcha token, or shows a captcha to get a new one. */
  getCaptchaToken: () => Promise<string | undefined>;
  /** Caches a token. Without an argument, removes the cached token. */
  setCaptchaToken: (token?: string) => void;
}

export const TurnstileContext = createContext<Captcha>({
  getCaptchaToken: async () => undefined,
  setCaptchaToken: () => undefined,
});

export const useTurnstile = (): Captcha => use(TurnstileContext);

/**
 * Lets components request a token of the captcha service Turnstile. The captcha's screen opens
 * automatically.
 */
export function TurnstileProvider({children}: {children: ReactNode}) {
  const cachedToken = useRef<string>(undefined);
  /**
   * Resolves the promise of the latest `getCaptchaToken` call. Earlier calls stay pending, because
   * each captcha gives only one token.
   */
  const resolvePending = useRef<(token: string) => void>(undefined);

  const [captcha] = useState<Captcha>(() => ({
    async getCaptchaToken() {
      if (cachedToken.current) return cachedToken.current;
      if (!navigationRef.current)
        throw new Error(
          'There is no place to show a captcha before the app has a navigation container',
        );
      const token = new Promise<string>(resolve => {
        resolvePending.current = resolve;
      });
      openModal('Modal', 'Turnstile');
      return token;
    },
    setCaptchaToken(token) {
      cachedToken.current = token;
      if (!token) return;
      resolvePending.current?.(token);
      resolvePending.current = undefined;
    },
  }));

  return <TurnstileContext value={captcha}>{children}</TurnstileContext>;
}
