import {Settings} from 'luxon';
import {waitForTokenWrites} from '#/auth/refreshToken';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {layoutDirection} from '#/platform/layoutDirection';
import type {Locale} from './catalogs';

const RESTARTED_FOR_DIRECTION = 'layoutDirection';

const isRightToLeft = (locale: string) => locale === 'ar';

/**
 * Mirrors the layout for Arabic, and back, which takes a restart. Nothing that is being written may
 * be lost by it: an unfinished sign-out would leave the user signed in. A phone that doesn't take
 * the direction is asked once, not for ever.
 */
async function applyLayoutDirection(locale: Locale, flushPendingWrites: () => Promise<unknown>) {
  const shouldBeRightToLeft = isRightToLeft(locale);
  if (shouldBeRightToLeft === layoutDirection.isRightToLeft) return;
  await Promise.all([waitForTokenWrites(), flushPendingWrites()]);
  const isOutdated = Settings.defaultLocale !== locale;
  if (
    isOutdated ||
    (await keyValueStorage.get(RESTARTED_FOR_DIRECTION)) === String(shouldBeRightToLeft)
  )
    return;
  await keyValueStorage.set(RESTARTED_FOR_DIRECTION, String(shouldBeRightToLeft));
  await layoutDirection.restartWith(shouldBeRightToLeft);
}

/** For the catalogue: a direction that the language doesn't turn back after the restart. */
export async function overrideLayoutDirection(shouldBeRightToLeft: boolean): Promise<void> {
  await keyValueStorage.set(RESTARTED_FOR_DIRECTION, String(isRightToLeft(Settings.defaultLocale)));
  await layoutDirection.restartWith(shouldBeRightToLeft);
}

/** Dates speak the app's language from the first screen on. The layout follows later. */
export function setInitialLocale(locale: Locale): void {
  if (!Settings.defaultLocale) Settings.defaultLocale = locale;
}

/**
 * While a stored login may still sign somebody in, the language is the phone's only until the account says
 * otherwise: the layout waits for that.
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
