import Constants from 'expo-constants';

/** The settings of this build. They are explained in `.env.example`. */
export const buildSettings: Readonly<Record<string, string | undefined>> =
  Constants.expoConfig?.extra?.settings ?? {};
