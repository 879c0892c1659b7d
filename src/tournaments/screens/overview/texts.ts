import {countryFlags} from '#/ui/media/countryFlags';
import {truncateBody} from '#/ui/richtext/textRules';

const SHOWN_AT_FIRST = 200;

/** The zero-width spaces keep an address that is cut from being offered as a link. */
export function cutDescription(text: string): string {
  if (text.length <= SHOWN_AT_FIRST) return text;
  return truncateBody(text, SHOWN_AT_FIRST);
}

const FLAGS_SHOWN = 4;

/** The allowed countries that are shown, the user's own first, and how many more there are. */
export function chooseFlags(allowed: readonly string[], own?: string) {
  const first = allowed.filter(code => code === own?.toUpperCase());
  const others = allowed.filter(code => !first.includes(code));
  const rest =
    allowed.length <= FLAGS_SHOWN
      ? others
      : others.filter(code => Object.hasOwn(countryFlags, code)).slice(0, FLAGS_SHOWN);
  const shown = [...first, ...rest];
  return {shown, more: allowed.length - shown.length};
}
