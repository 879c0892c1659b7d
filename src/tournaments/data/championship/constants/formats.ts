import {getZelvanDomain} from '#/core/webSite';
import type {MessageKey} from '#/l10n/sharedMessages';
import type {ChampionshipType} from '../types';

export interface ChampionshipFormat {
  value: ChampionshipType;
  /** The message key of the format's name. */
  intl: MessageKey;
  /** Whether the format is "free for all", with more than two participants in each match. */
  isFfa?: boolean;
  /** Settings that only the web site uses. */
  [setting: string]: unknown;
}

/** Returns the message keys of the web site that describe a tournament format. */
const createWebsiteTags = (
  translateTag: string,
  explanation: string,
  shortTranslateTag = translateTag,
) => ({
  translateTag,
  shortTranslateTag,
  explanation: `${explanation}-EXPLANATION`,
  next_explanation: `${explanation.replaceAll('-', '_')}_EXPLANATION`,
});

const COMMON_SETTINGS = {
  iconClass: 'icon-championship',
  roundLabelType: '',
  allowManualSeeding: false,
};
const TWO_FACTIONS = {...COMMON_SETTINGS, gameType: '2Factions', canBeCreated: 'tier'};
const SINGLE_BRACKET = {
  intl: 'singleBracket',
  canBeCreated: 'open',
  ...createWebsiteTags('SINGLE-BRACKET-CAPITALIZED', 'SINGLE-BRACKET'),
  createTranslateTag: 'SINGLE-BRACKET-CAPITALIZED',
} as const;
const ELIMINATION = {
  ...TWO_FACTIONS,
  isFfa: false,
  standingsType: 'bracket',
  standingsOnly: false,
  hasLeaderboard: false,
  isOneGroupOnly: true,
  roundLabelType: 'bracket',
  allowManualSeeding: true,
  isASAP: true,
  hideStandingsPoints: true,
  hasNamedRounds: true,
  hasLockedPrizeRanges: true,
  customStandingsTranslateTag: 'BRACKET',
};
const FREE_FOR_ALL = {
  ...COMMON_SETTINGS,
  isFfa: true,
  gameType: 'ffa',
  canBeCreated: 'tier',
  standingsType: 'rounds',
  standingsOnly: true,
  isASAP: true,
  customStandingsTranslateTag: 'MATCHES',
};

export const FORMATS: Readonly<Record<ChampionshipType, ChampionshipFormat>> = {
  default: {
    value: 'default',
    intl: 'tournament',
    ...COMMON_SETTINGS,
    translateTag: 'CHAMPIONSHIP',
    shortTranslateTag: 'CHAMPIONSHIP',
  },
  bracket: {
    value: 'bracket',
    ...ELIMINATION,
    ...SINGLE_BRACKET,
    skipFlagGames: ['fifa_19_xbox', 'rocket_league'],
  },
  doubleElimination: {
    value: 'doubleElimination',
    intl: 'doubleEliminationBracket',
    ...ELIMINATION,
    ...createWebsiteTags('DOUBLE-BRACKET-CAPITALIZED', 'DOUBLE-BRACKET'),
    featureFlag: 'doubleElimination',
  },
  legacy: {value: 'legacy', ...COMMON_SETTINGS, ...SINGLE_BRACKET, gameType: 'legacy'},
  roundRobin: {
    value: 'roundRobin',
    intl: 'roundRobin',
    ...TWO_FACTIONS,
    ...createWebsiteTags('ROUND-ROBIN', 'ROUND-ROBIN'),
    skipFlagGames: ['rocket_league'],
    removeByeMatches: true,
  },
  swiss: {
    value: 'swiss',
    intl: 'swissSystem',
    ...TWO_FACTIONS,
    ...createWebsiteTags('SWISS-SYSTEM', 'SWISS-SYSTEM', 'SWISS'),
    iconClass: 'icon-swiss_icon',
    allowManualSeeding: true,
    isASAP: true,
    skipFlagGames: ['rocket_league'],
    canSeeByeMatches: true,
    canEditSpectatorsWhilstOngoing: true,
    manualRoundGeneration: true,
    tiebreakers: ['BUCHHOLZ'],
    // This is a getter because the web site's domain isn't known yet when this module loads.
    get roundCountLearnMoreLink() {
      return `${getZelvanDomain()}/help/swiss-rounds`;
    },
  },
  stage: {
    value: 'stage',
    intl: 'ffaBracket',
    ...FREE_FOR_ALL,
    ...createWebsiteTags('FREE-FOR-ALL-BRACKET-CAPITALIZED', 'FREE-FOR-ALL-BRACKET', 'FFA-BRACKET'),
    isOneGroupOnly: true,
    roundLabelType: 'finals',
    hasNamedRounds: true,
  },
  ffaLeague: {
    value: 'ffaLeague',
    intl: 'ffaLeague',
    ...FREE_FOR_ALL,
    ...createWebsiteTags('FREE-FOR-ALL-LEAGUE-CAPITALIZED', 'FREE-FOR-ALL-LEAGUE', 'FFA-LEAGUE'),
    hasLeaderboard: true,
  },
};

/** Returns a format's settings, or the default settings if the app doesn't know the format. */
export const getChampionshipFormat = (type?: string): ChampionshipFormat =>
  type && Object.hasOwn(FORMATS, type) ? FORMATS[type as ChampionshipType] : FORMATS.default;

/** Returns the message key of the format's name. */
export const getTypeIntl = (type?: string): MessageKey => getChampionshipFormat(type).intl;

/** Whether each group has a table in which its participants are ranked. */
export const hasGroupTables = (type?: string): boolean => type === 'roundRobin' || type === 'swiss';
