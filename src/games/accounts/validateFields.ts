import {getOwn} from '#/core/records';
import type {RegistrationField} from '#/games/data/accounts/types';
import {getLocalizedText} from '#/l10n/getLocalizedText';

/**
 * Accepts any value if JavaScript can't parse the pattern, because the service checks the value
 * again.
 */
function matchesPattern(regex: string, value: string): boolean {
  try {
    return new RegExp(regex).test(value);
  } catch {
    return true;
  }
}

/** Returns an error message for each validation that fails. */
export const validateFields = (
  fields: RegistrationField[],
  values: Record<string, string>,
  {locale, fallback}: {locale: string; fallback: string},
): string[] =>
  fields.flatMap(({name, label, validations}) =>
    (validations ?? [])
      .filter(({regex}) => !matchesPattern(regex, getOwn(values, name) ?? ''))
      .map(
        rule =>
          `${getLocalizedText(label, locale)}: ${getLocalizedText(rule.error_message, locale, fallback)}`,
      ),
  );
