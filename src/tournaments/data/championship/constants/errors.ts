/**
 * Describes the errors of the championships service and builds the ERROR table, in which a row is
 * found by its code. createErrorRow derives two message keys from the code, and `overrides` can
 * replace them or add the tags made by the createTags helpers. The table's type includes
 * undefined, so a lookup with an unknown code has to be handled. The indexes in `translateParams`
 * start at 0: with {nickname: 3, region: 2}, the nickname is the fourth parameter and the region
 * the third.
 */
export interface ErrorRow {
  code: string;
  /** The message key of the error's text, or an empty string if there is no text. */
  intl: string;
  /** The message key of the error's title, or an empty string if there is no title. */
  intlTitle: string;
  /**
   * Both tags are set only in rows that pass them as overrides, so they can be missing.
   */
  titleTranslateTag?: string;
  translateTag?: string;
  /** Maps each placeholder of the text to the index of its value in the error's `parameters`. */
  translateParams: Record<string, number>;
}

/**
 * For 'champ_br24' the keys are "error_champ_br24_body" and "error_champ_br24_title". The
 * overrides are spread last so that they win: 'comp_br79' replaces `intlTitle` and keeps the
 * derived `intl`.
 */
const createErrorRow = (
  code: string,
  translateParams: ErrorRow['translateParams'] = {},
  overrides?: Partial<ErrorRow>,
): ErrorRow => ({
  code,
  intl: `error_${code}_body`,
  intlTitle: `error_${code}_title`,
  translateParams,
  ...overrides,
});

/**
 * With one argument, the title and the text share the same tag.
 */
const createTags = (titleTranslateTag: string, translateTag = titleTranslateTag) => ({
  titleTranslateTag,
  translateTag,
});
/**
 * For 'ERROR-CHAMPIONSHIP-FULL' the title tag is 'ERROR-CHAMPIONSHIP-FULL-TITLE' and the text tag
 * is the tag itself. The suffix changes only the text tag, so '-BODY' gives a pair that ends in
 * "-TITLE" and "-BODY".
 */
const createTagsWithTitle = (tag: string, suffix = '') => createTags(`${tag}-TITLE`, tag + suffix);
const NO_TAGS = createTags('');

/** The errors of the championships service, by error code. */
export const ERROR: Readonly<Record<string, ErrorRow | undefined>> = Object.fromEntries(
  [
    createErrorRow('champ_br2', {player: 0}),
    createErrorRow('champ_br24'),
    createErrorRow('champ_br3', {player: 0}),
    createErrorRow(
      'comp_br21',
      {min: 0, max: 1},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-SKILL-LEVEL'),
    ),
    createErrorRow('comp_br28', {}, createTagsWithTitle('ERROR-CHAMPIONSHIP-FULL')),
    createErrorRow(
      'comp_br29',
      {nickname: 0, competition: 1},
      createTagsWithTitle('ERROR-USER-BANNED-FROM-CHAMPIONSHIP'),
    ),
    createErrorRow(
      'comp_br34',
      {players: 0},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-JOINED-WITH-OTHER-TEAM'),
    ),
    createErrorRow(
      'comp_br35',
      {number: 0, countries: 1},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-WRONG-COUNTRY'),
    ),
    createErrorRow(
      'comp_br39',
      {nickname: 3, region: 2},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-WRONG-REGION'),
    ),
    createErrorRow(
      'comp_br47',
      {},
      createTags('UNABLE-TO-SAVE-CHANGES', 'ERROR-CHAMPIONSHIP-STATUS-SETTING-DISABLED'),
    ),
    createErrorRow(
      'comp_br61',
      {number: 0},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-MIN-PLAYERS-PER-MATCH'),
    ),
    createErrorRow('comp_br79', {player: 0}, {intlTitle: ''}),
    createErrorRow(
      'comp_f47',
      {number: 0},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-MIN-TEAM-SUBSCRIPTIONS'),
    ),
    createErrorRow(
      'comp_br76',
      {currentEntries: 0, requiredEntries: 1},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-ENTRIES-REQUIRED'),
    ),
    createErrorRow('comp_br66', {}, createTags('ERROR-CHAMPIONSHIP-CANNOT-BAN-ADMIN')),
    createErrorRow(
      'champ_f11',
      {nicknames: 0},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-EMAIL-VERIFIED', '-BODY'),
    ),
    createErrorRow(
      'champ_f12',
      {nicknames: 0},
      createTagsWithTitle('ERROR-CHAMPIONSHIP-EMAIL-DOMAINS-WHITELIST', '-BODY'),
    ),
    createErrorRow(
      'champ_f18',
      {nicknames: 0},
      createTagsWithTitle('SENSITIVE-REQUIREMENTS-NOT-MATCH', '-BODY'),
    ),
    createErrorRow('champ_ise8', {}, {...NO_TAGS, intl: ''}),
    createErrorRow('champ_f20', {}, NO_TAGS),
    createErrorRow('champ_f21', {}, NO_TAGS),
    createErrorRow('champ_f22', {}, NO_TAGS),
  ].map(error => [error.code, error]),
);
