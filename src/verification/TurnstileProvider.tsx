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
  const held = useRef<string>(undefined);
  /** Only the latest caller is answered: there is one captcha to solve. */
  const waiting = useRef<(token: string) => void>(undefined);

  const [captcha] = useState<Captcha>(() => ({
    async getCaptchaToken() {
      if (held.current) return held.current;
      if (!navigationRef.current) throw new Error('There is no place to show a captcha');
      const token = new Promise<string>(resolve => {
        waiting.current = resolve;
      });
      openModal('Modal', 'Turnstile');
      return token;
    },
    setCaptchaToken(token) {
      held.current = token;
      if (!token) return;
      waiting.current?.(token);
      waiting.current = undefined;
    },
  }));

  return <TurnstileContext value={captcha}>{children}</TurnstileContext>;
}
