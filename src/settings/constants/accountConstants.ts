/*
 * Collects account limits, defaults and lookup tables in one constant object. Several tables are
 * generated from short lists of names when the module loads, so a new name in a list also creates
 * its keys and labels. The XMPP addresses are the exception, because getters read them from the
 * settings on each access.
 */
import {MatchingSound} from '#/auth/session/types';
import {getSetting} from '#/core/config/settings';
import {formatOffsetDigits, TIMEZONES} from './timezones';

/**
 * FORM_TYPES maps these names to themselves, so "EMAIL" becomes EMAIL: 'EMAIL'. The social
 * accounts with differing values are added there separately.
 */
const FORMS = [
  ...['USERNAME', 'LANGUAGE', 'EMAIL', 'MATCH_READY_SOUND', 'NAME', 'GENDER', 'BIRTHDAY'],
  ...['ADDRESS', 'PHONE', 'TIMEZONE', 'PASSWORD', 'ABOUT', 'HARDWARE', 'AVATAR', 'SOCIALS'],
  ...['ZELVAN_NEWS', 'COMPETITIONS', 'CONTENT_PREFERENCES'],
];

/**
 * A category yields two entries. For example, "bans" gives notification_category_bans_label with
 * "BANS" and notification_category_bans_description with "BANS-DESCRIPTION".
 */
const NOTIFICATION_CATEGORIES = ['social', 'bans', 'competition'];
/**
 * A type yields one entry: "team_invite" gives notification_team_invite_notification_label with
 * "NOTIFICATION_TEAM_INVITE". Renaming a type changes both its key and its label.
 */
const NOTIFICATION_TYPES = [
  ...['friendship_request', 'friendship_accepted', 'team_invite', 'message_sent'],
  ...['championship_match', 'championship_checkin', 'championship_starting_soon'],
  'relationships_imported',
];

/**
 * The platform's limits and fixed values for accounts. Values such as "GENDER-FEMALE" are message
 * keys of the website.
 */
export const accountConstants = {
  NICKNAME: {MIN_LENGTH: 3, MAX_LENGTH: 12},
  PASSWORD: {MIN_LENGTH: 8, MAX_LENGTH: 72},
  BIRTH_DATE: {MIN_AGE: 13, CONSENT_AGE: 18},
  FIELD_MAX_LENGTH: 128,
  AVATAR_SIZE: 240,
  TWO_FACTOR_AUTH: {TOTP: 'TOTP', BACKUP_CODE: 'BACKUP_CODE'},
  GENDER: {female: 'GENDER-FEMALE', male: 'GENDER-MALE'},
  XMPP: {
    VOTING: 'voting',
    VOTING_CONFIG: {
      // As a getter, this reads the domain when it is used. A plain property would fix the value
      // that was set while the module loaded.
      get FROM() {
        return `@${getSetting('__XMPP_DOMAIN__')}`;
      },
      get TO() {
        return getSetting('__XMPP_BOT_JID__');
      },
      ID: 'REQUEST_CONFIGURATION_',
    },
  },
  ROLES: {GAMEADMIN: 'gameadmin', ADMIN: 'admin'},
  ONBOARDING: {MIN_MATCHES: 3, AC_INSTALLATION_COOKIE: 'acAlreadyInstalled'},
  DEFAULTS: {
    MATCH_FOUND: MatchingSound.FoundTone,
    CHAT_NEW_MESSAGE: 'new-message-tone',
    MATCH_START: MatchingSound.WhooshWhip,
  },
  SOUNDS: {
    MATCH_FOUND: Object.fromEntries(
      Object.values(MatchingSound).map(id => [id, {label: `SOUND-${id.toUpperCase()}`}]),
    ),
  },
  TIMEZONE: TIMEZONES.map(({value}) => ({
    value,
    label: `TIMEZONE-${Number(value) < 0 ? '-' : ''}${formatOffsetDigits(Number(value))}`,
  })),
  FORM_TYPES: {
    ...Object.fromEntries(FORMS.map(name => [name, name])),
    SOCIAL_STEAM_ID: 'steam_id',
    SOCIAL_FACEBOOK: 'facebook',
    SOCIAL_TWITTER: 'twitter',
    SOCIAL_YOUTUBE: 'youtube',
  },
  NOTIFICATIONS_LOCALE_MAPPING: {
    '//1': 'Categories',
    ...Object.fromEntries(
      NOTIFICATION_CATEGORIES.flatMap(name => [
        [`notification_category_${name}_label`, name.toUpperCase()],
        [`notification_category_${name}_description`, `${name.toUpperCase()}-DESCRIPTION`],
      ]),
    ),
    '//2': 'Types',
    ...Object.fromEntries(
      NOTIFICATION_TYPES.map(name => [
        `notification_${name}_notification_label`,
        `NOTIFICATION_${name.toUpperCase()}`,
      ]),
    ),
    '//3': 'Frequencies',
    individual: 'INDIVIDUAL',
    daily: 'DAILY',
    weekly: 'WEEKLY',
    off: 'NONE',
  },
} as const;
