import {Settings} from 'luxon';
import {waitForTokenWrites} from '#/auth/refreshToken';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {layoutDirection} from '#/platform/layoutDirection';
import type {Locale} from './catalogs';

const RESTARTED_FOR_DIRECTION = 'layoutDirection';

const isRightToLeft = (locale: string) => locale === 'ar';

/**
 * Switches between the left-to-right and right-to-left layout, which restarts the app. Unfinished
 * writes must be saved first. For example, an unfinished sign-out would leave the user signed in.
 * If the device ignores the new direction, the app doesn't restart again.
 */
async function applyLayoutDirection(locale: Locale, flushPendingWrites: () => Promise<unknown>) {
  const shouldBeRightToLeft = isRightToLeft(locale);
  if (shouldBeRightToLeft === layoutDirection.isRightToLeft) return;
  await Promise.all([waitForTokenWrites(), flushPendingWrites()]);
  const hasLanguageChanged = Settings.defaultLocale !== locale;
  if (hasLanguageChanged) return;
  const lastRestart = await keyValueStorage.get(RESTARTED_FOR_DIRECTION);
  if (lastRestart === String(shouldBeRightToLeft)) return;
  await keyValueStorage.set(RESTARTED_FOR_DIRECTION, String(shouldBeRightToLeft));
  await layoutDirection.restartWith(shouldBeRightToLeft);
}

/** For the developer tools. The language doesn't revert this layout direction after the restart. */
export async function overrideLayoutDirection(shouldBeRightToLeft: boolean): Promise<void> {
  await keyValueStorage.set(RESTARTED_FOR_DIRECTION, String(isRightToLeft(Settings.defaultLocale)));
  await layoutDirection.restartWith(shouldBeRightToLeft);
}

/** Sets the language of dates before the first screen renders. The layout direction comes later. */
export function setInitialLocale(locale: Locale): void {
  if (!Settings.defaultLocale) Settings.defaultLocale = locale;
}

/**
 * Changes the language of dates and the layout direction. At startup, the direction waits until
 * `isLanguageSettled`, because the account that is being signed in may have another language.
 */
export async function changeLocale(
  locale: Locale,
  isLanguageSettled: boolean,
  flushPendingWrites: () => Promise<unknown>,
): Promise<void> {
  const hasChanged = Settings.defaultLocale !== locale;
  if (hasChanged) {
    Settings.defaultNumberingSystem = 'latn';
    Settings.defaultLocale = locale;
  }
  if (hasChanged || isLanguageSettled) await applyLayoutDirection(locale, flushPendingWrites);
}
