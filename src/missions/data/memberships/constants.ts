/*
 * Collects the fixed values that describe memberships, and a predicate that picks memberships by
 * the type of their entity. The lists of paid types build on each other, so a type added to
 * `ZELVAN_PAID_TYPES` also reaches `PAID_TYPES`.
 */
import {getSetting} from '#/core/config/settings';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Membership, MembershipEntityType} from './types';

export const PLATFORM_ENTITY_ID = 'zelvan';

/**
 * Some labels are plain strings and others are entries of `sharedMessages`, so code that displays
 * a label must handle both.
 */
export const TYPES = {
  premium: {label: 'PREMIUM', value: 'premium'},
  unlimited: {label: 'UNLIMITED', value: 'unlimited'},
  free: {label: 'FREE', value: 'free'},
  drevik: {label: sharedMessages.drevikLeaguePass, value: 'drevik'},
  plus: {label: sharedMessages.membershipTypePlus, value: 'plus'},
} as const;

/**
 * Typed as plain strings so that `includes` accepts any string, not just these literals.
 */
export const ZELVAN_PAID_TYPES: readonly string[] = ['premium', 'unlimited', 'plus'];
/** Unlike `ZELVAN_PAID_TYPES`, this includes the pass for the DREVIK league. */
export const PAID_TYPES: readonly string[] = [...ZELVAN_PAID_TYPES, 'drevik'];
export const UNPAID_TYPES: readonly string[] = ['free'];
export const TEAMFINDER_TYPES = {free: TYPES.free, premium: TYPES.premium};

/** Maps the number of months between two payments to the name of the payment frequency. */
export const FREQUENCY = {1: 'one', 3: 'three', 6: 'six'} as const;
/**
 * The inverse of `FREQUENCY`: 3 maps to `three`, and `three` back to 3. Change both together.
 */
export const FREQUENCY_NUMBER = {one: 1, three: 3, six: 6} as const;

export const STATUS = {
  active: {value: 'active'},
  changing: {value: 'changing'},
  wait_payment: {value: 'wait_payment'},
} as const;

/**
 * Compare with this value before counting tokens, because a check such as `tokens > 0` would read
 * it as none left.
 */
const NO_LIMIT = -1;

/**
 * Only these two types have defaults, so a lookup with another type gives undefined.
 */
export const DEFAULT_TOKENS = {
  premium: {unlimited_tokens: NO_LIMIT, premium_tokens: NO_LIMIT},
  unlimited: {unlimited_tokens: NO_LIMIT, premium_tokens: 1},
} as const;

export const ERROR_TOURNAMENT_JOIN_CHECKIN = {TYPES: ['no_tokens', 'must_upgrade']} as const;

/**
 * Read once, when the module loads, so a later change of the setting doesn't reach it.
 */
export const SURVEY_URL = getSetting('__SURVEY_URL__');

export const SUBSCRIBER_BENEFIT_TRANSLATION_KEYS = {
  competitions: 'subscriberCompetition',
  role: 'subscriberRole',
  division_prizes: 'subscriberDivisionPrizes',
} as const;

/**
 * Has the same keys as `SUBSCRIBER_BENEFIT_TRANSLATION_KEYS`, so a benefit can be looked up in
 * either map.
 */
export const SUBSCRIBER_BENEFIT_OLD_TRANSLATION_KEYS = {
  competitions: 'SUBSCRIBER-COMPETITIONS',
  role: 'SUBSCRIBER-ROLE',
  division_prizes: 'SUBSCRIBER-DIVISION-PRIZES',
} as const;

/**
 * Takes the type first, so the returned function can be passed straight to `filter`. A membership
 * without entity details doesn't match.
 */
export const isForEntityType =
  (entityType: MembershipEntityType) =>
  (membership: Membership): boolean =>
    membership.entityDetails?.entityId?.type === entityType;
