export interface ErrorRow {
  code: string;
  /** The keys of its texts; empty where it has no such text. */
  intl: string;
  intlTitle: string;
  titleTranslateTag?: string;
  translateTag?: string;
  /** Where each value of the texts stands among the `parameters` of the service's first error. */
  translateParams: Record<string, number>;
}

const row = (
  code: string,
  translateParams: ErrorRow['translateParams'] = {},
  more?: Partial<ErrorRow>,
): ErrorRow => ({
  code,
  intl: `error_${code}_body`,
  intlTitle: `error_${code}_title`,
  translateParams,
  ...more,
});

const tags = (titleTranslateTag: string, translateTag = titleTranslateTag) => ({
  titleTranslateTag,
  translateTag,
});
const titled = (tag: string, suffix = '') => tags(`${tag}-TITLE`, tag + suffix);
const NO_TAGS = tags('');

/** The refusals of the championships service, by code. */
export const ERROR: Readonly<Record<string, ErrorRow | undefined>> = Object.fromEntries(
  [
    row('champ_br2', {player: 0}),
    row('champ_br24'),
    row('champ_br3', {player: 0}),
    row('comp_br21', {min: 0, max: 1}, titled('ERROR-CHAMPIONSHIP-SKILL-LEVEL')),
    row('comp_br28', {}, titled('ERROR-CHAMPIONSHIP-FULL')),
    row('comp_br29', {nickname: 0, competition: 1}, titled('ERROR-USER-BANNED-FROM-CHAMPIONSHIP')),
    row('comp_br34', {players: 0}, titled('ERROR-CHAMPIONSHIP-JOINED-WITH-OTHER-TEAM')),
    row('comp_br35', {number: 0, countries: 1}, titled('ERROR-CHAMPIONSHIP-WRONG-COUNTRY')),
    row('comp_br39', {nickname: 3, region: 2}, titled('ERROR-CHAMPIONSHIP-WRONG-REGION')),
    row(
      'comp_br47',
      {},
      tags('UNABLE-TO-SAVE-CHANGES', 'ERROR-CHAMPIONSHIP-STATUS-SETTING-DISABLED'),
    ),
    row('comp_br61', {number: 0}, titled('ERROR-CHAMPIONSHIP-MIN-PLAYERS-PER-MATCH')),
    row('comp_br79', {player: 0}, {intlTitle: ''}),
    row('comp_f47', {number: 0}, titled('ERROR-CHAMPIONSHIP-MIN-TEAM-SUBSCRIPTIONS')),
    row(
      'comp_br76',
      {currentEntries: 0, requiredEntries: 1},
      titled('ERROR-CHAMPIONSHIP-ENTRIES-REQUIRED'),
    ),
    row('comp_br66', {}, tags('ERROR-CHAMPIONSHIP-CANNOT-BAN-ADMIN')),
    row('champ_f11', {nicknames: 0}, titled('ERROR-CHAMPIONSHIP-EMAIL-VERIFIED', '-BODY')),
    row('champ_f12', {nicknames: 0}, titled('ERROR-CHAMPIONSHIP-EMAIL-DOMAINS-WHITELIST', '-BODY')),
    row('champ_f18', {nicknames: 0}, titled('SENSITIVE-REQUIREMENTS-NOT-MATCH', '-BODY')),
    row('champ_ise8', {}, {...NO_TAGS, intl: ''}),
    row('champ_f20', {}, NO_TAGS),
    row('champ_f21', {}, NO_TAGS),
    row('champ_f22', {}, NO_TAGS),
  ].map(error => [error.code, error]),
);
