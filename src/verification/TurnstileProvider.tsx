import {createContext, type ReactNode, use, useRef, useState} from 'react';
import {navigationRef, openModal} from '#/navigation/navigationService';

interface Captcha {
  /** A token that proves a human; asks for one when none is held. */
  getCaptchaToken: () => Promise<string | undefined>;
  /** Holds a token, or forgets the one that is held. */
  setCaptchaToken: (token?: string) => void;
}

export const TurnstileContext = createContext<Captcha>({
  getCaptchaToken: async () => undefined,
  setCaptchaToken: () => undefined,
});

export const useTurnstile = (): Captcha => use(TurnstileContext);

/** Lets any code ask for a captcha token; the captcha opens by itself. */
export function TurnstileProvider({children}: {children: ReactNode}) {
  const cachedToken = useRef<string>(undefined);
  /** Only the latest caller is answered: there is one captcha to solve. */
  const resolvePending = useRef<(token: string) => void>(undefined);

  const [captcha] = useState<Captcha>(() => ({
    async getCaptchaToken() {
      if (cachedToken.current) return cachedToken.current;
      if (!navigationRef.current) throw new Error('There is no place to show a captcha');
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
