import {Settings} from 'luxon';
import {waitForTokenWrites} from '#/auth/refreshToken';
import {addMissingFormats} from '#/platform/intl';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {layoutDirection} from '#/platform/layoutDirection';
import type {Locale} from './catalogs';

/**
 * When the app restarts to change the layout direction, it stores the new direction under this key.
 */
const RESTARTED_FOR_DIRECTION = 'layoutDirection';

const isRightToLeft = (locale: string) => locale === 'ar';

/**
 * Restarts the app if the language needs the other layout direction. Waits for unfinished writes
 * first, because an interrupted sign-out would leave the user signed in.
 */
async function applyLayoutDirection(locale: Locale, flushPendingWrites: () => Promise<unknown>) {
  const shouldBeRightToLeft = isRightToLeft(locale);
  if (shouldBeRightToLeft === layoutDirection.isRightToLeft) return;
  await Promise.all([waitForTokenWrites(), flushPendingWrites()]);
  // The user might have chosen another language in the meantime.
  const hasLanguageChanged = Settings.defaultLocale !== locale;
  if (hasLanguageChanged) return;
  // If the app has already restarted for this direction, but the layout is still unchanged, the
  // device ignores the direction. Don't restart again, because the app would never stop restarting.
  const lastRestart = await keyValueStorage.get(RESTARTED_FOR_DIRECTION);
  if (lastRestart === String(shouldBeRightToLeft)) return;
  await keyValueStorage.set(RESTARTED_FOR_DIRECTION, String(shouldBeRightToLeft));
  await layoutDirection.restartWith(shouldBeRightToLeft);
}

/**
 * Lets the developer tools change the layout direction. Also stores the direction of the current
 * language. Otherwise `applyLayoutDirection` would undo the change after the restart.
 */
export async function overrideLayoutDirection(shouldBeRightToLeft: boolean): Promise<void> {
  await keyValueStorage.set(RESTARTED_FOR_DIRECTION, String(isRightToLeft(Settings.defaultLocale)));
  await layoutDirection.restartWith(shouldBeRightToLeft);
}

function setDateLocale(locale: Locale): void {
  addMissingFormats(locale);
  Settings.defaultLocale = locale;
}

/**
 * Sets the language of dates before the first screen renders. `changeLocale` then changes the
 * layout direction if necessary.
 */
export function setInitialLocale(locale: Locale): void {
  if (!Settings.defaultLocale) setDateLocale(locale);
}

/**
 * Changes the language of dates and the layout direction. At startup, the layout direction stays
 * unchanged until `isLanguageSettled` is true, because the account might have another language.
 */
export async function changeLocale(
  locale: Locale,
  isLanguageSettled: boolean,
  flushPendingWrites: () => Promise<unknown>,
): Promise<void> {
  const hasChanged = Settings.defaultLocale !== locale;
  if (hasChanged) {
    Settings.defaultNumberingSystem = 'latn';
    setDateLocale(locale);
  }
  if (hasChanged || isLanguageSettled) await applyLayoutDirection(locale, flushPendingWrites);
}
