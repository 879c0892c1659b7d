import {countryFlags} from '#/ui/media/countryFlags';
import {truncateBody} from '#/ui/richtext/textRules';

const MAX_PREVIEW_LENGTH = 200;

/** Shortens a description for its preview. A URL that gets truncated isn't shown as a link. */
export function truncateDescription(text: string): string {
  if (text.length <= MAX_PREVIEW_LENGTH) return text;
  return truncateBody(text, MAX_PREVIEW_LENGTH);
}

const MAX_FLAGS = 4;

/** Returns the countries whose flags are shown, the user's country first, and counts the others. */
export function chooseFlags(allowed: readonly string[], userCountry?: string) {
  const userFlags = allowed.filter(code => code === userCountry?.toUpperCase());
  const otherCountries = allowed.filter(code => !userFlags.includes(code));
  const otherFlags =
    allowed.length <= MAX_FLAGS
      ? otherCountries
      : otherCountries.filter(code => Object.hasOwn(countryFlags, code)).slice(0, MAX_FLAGS);
  const shownCodes = [...userFlags, ...otherFlags];
  return {shownCodes, hiddenCount: allowed.length - shownCodes.length};
}
