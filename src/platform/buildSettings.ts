import Constants from 'expo-constants';

/** The settings with which this build was made (see .env.example). */
export const buildSettings: Readonly<Record<string, string | undefined>> =
  Constants.expoConfig?.extra?.settings ?? {};
