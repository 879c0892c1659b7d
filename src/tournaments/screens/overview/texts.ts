import {countryFlags} from '#/ui/media/countryFlags';
import {truncateBody} from '#/ui/richtext/textRules';

const MAX_PREVIEW_LENGTH = 200;

/** The zero-width spaces keep an address that is cut from being offered as a link. */
export function truncateDescription(text: string): string {
  if (text.length <= MAX_PREVIEW_LENGTH) return text;
  return truncateBody(text, MAX_PREVIEW_LENGTH);
}

const MAX_FLAGS = 4;

/** The allowed countries that are shown, the user's own first, and how many more there are. */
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
