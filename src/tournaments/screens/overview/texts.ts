import {countryFlags} from '#/ui/media/countryFlags';
import {truncateBody} from '#/ui/richtext/textRules';

const MAX_PREVIEW_LENGTH = 200;

/** Shortens a description for its preview. A URL that gets truncated isn't shown as a link. */
export function truncateDescription(text: string): string {
  if (text.length <= MAX_PREVIEW_LENGTH) return text;
  return truncateBody(text, MAX_PREVIEW_LENGTH);
}

const MAX_FLAGS = 4;

/**
 * Returns the countries whose flags are shown, beginning with the user's country, and the number of
 * other countries.
 */
export function chooseFlags(allowed: readonly string[], userCountry?: string) {
  const userCodes = allowed.filter(code => code === userCountry?.toUpperCase());
  const otherCodes = allowed.filter(code => !userCodes.includes(code));
  // If not all countries are shown, choose those for which the app has a picture of the flag.
  const shownOtherCodes =
    allowed.length <= MAX_FLAGS
      ? otherCodes
      : otherCodes.filter(code => Object.hasOwn(countryFlags, code)).slice(0, MAX_FLAGS);
  const shownCodes = [...userCodes, ...shownOtherCodes];
  return {shownCodes, hiddenCount: allowed.length - shownCodes.length};
}
