/*
 * Decides whether a player may join a championship, using only the arguments and, by default, the
 * current time. One group of functions reads what the server reports about a registration, an
 * entry or the slots. The other compares the championship's own limits with the user's profile,
 * where a limit that isn't set or is switched off counts as met.
 */
import type {BirthDate, GameProfile} from '#/auth/session/types';
import {getOwn} from '#/core/records';
import {clientTimeNow} from '#/core/time/clock';
import {isSkillLevelRequirementMet} from '#/games/data/requirements';
import type {Championship, JoinChecks} from '../championship/types';
import {findPlayer} from '../registration/selectors';
import {type Registration, RequirementStatus, type RequirementTypes} from '../registration/types';
import {type Subscription, SubscriptionStatus} from '../subscriptions/types';

/** A requirement counts as met if the server doesn't list it. */
export function playerMeetsRequirement(args: {
  registration?: Registration;
  requirementType: RequirementTypes;
  userId?: string;
}): boolean {
  const requirement = findPlayer(args.registration, args.userId)?.requirements?.find(
    ({type}) => type === args.requirementType,
  );
  // Without a registration, or if the user isn't among its players, the result is also true.
  return !requirement || requirement.status === RequirementStatus.MET;
}

/**
 * With pre-registration, players can register without a slot. So only the reserved slots are
 * counted.
 */
export function isChampionshipFull(
  {slots, currentSubscriptions, participants}: Partial<Championship>,
  isPreRegistration: boolean,
): boolean {
  // Unknown numbers count as not full, whereas a limit of 0 slots is a real limit and is always
  // reached.
  if (slots == null || currentSubscriptions == null) return false;
  return (
    (isPreRegistration ? (participants?.withReservedSlot ?? 0) : currentSubscriptions) >= slots
  );
}

/**
 * Any status other than these two counts as a reserved slot, so a newly added status would too.
 */
export const hasReservedSlot = (subscription?: Pick<Subscription, 'status'>): boolean =>
  subscription !== undefined &&
  subscription.status !== SubscriptionStatus.PreRegistered &&
  subscription.status !== SubscriptionStatus.Registered;

interface CheckedUser {
  country?: string;
  geolocation?: {country_code?: string};
  games?: Record<string, GameProfile | undefined>;
  birthdate?: {[Part in keyof BirthDate]: string | number} | null;
}

/**
 * `minAge` is absent, not false, if the age isn't checked, so compare it with false to detect a
 * player who is too young.
 */
export type JoinCheckResult = Record<'game' | 'region' | 'skillLevel' | 'country', boolean> & {
  minAge?: boolean;
};

/**
 * If the championship checks the location, returns the country in which the user currently is.
 * Otherwise, returns the country from the user's profile.
 */
export const getCheckedCountry = (checks: JoinChecks, user: CheckedUser): string | undefined =>
  checks.checkGeoLocation ? user.geolocation?.country_code : user.country;

/**
 * Returns which requirements the user meets. The result contains `minAge` only for sensitive
 * championships.
 */
export function checkJoinRequirements(
  checks: JoinChecks,
  user: CheckedUser,
  today = new Date(clientTimeNow()),
): JoinCheckResult {
  const {checkGame, checkRegion, whitelistGeoCountries: countries, minAge} = checks;
  const gameProfile = checks.game && user.games ? getOwn(user.games, checks.game) : undefined;
  const country = getCheckedCountry(checks, user);
  // Without a profile the level is undefined, which counts as met. That is why `skillLevel` below
  // also requires the profile.
  const isSkillLevelMet = isSkillLevelRequirementMet({
    minChampionshipSkillLevel: checks.minSkillLevel,
    maxChampionshipSkillLevel: checks.maxSkillLevel,
    playerSkillLevel: gameProfile?.skill_level,
  });
  // `checkGame` also switches the region and skill level checks on and off. The user's country is
  // converted to upper case before the lookup, so the whitelist must hold upper-case codes: 'fr'
  // matches 'FR'.
  return {
    game: !checkGame || Boolean(gameProfile),
    region:
      !checkGame || !checkRegion || Boolean(gameProfile && gameProfile.region === checks.region),
    skillLevel: !checkGame || Boolean(gameProfile && isSkillLevelMet),
    country: !countries?.length || Boolean(country && countries.includes(country.toUpperCase())),
    ...(minAge && checks.sensitive ? {minAge: isOldEnough(user.birthdate, minAge, today)} : {}),
  };
}

function isOldEnough(birthdate: CheckedUser['birthdate'], age: number, today: Date): boolean {
  const year = Number(birthdate?.year);
  const month = Number(birthdate?.month);
  const date = Number(birthdate?.date);
  // Missing or non-numeric parts become NaN and fail the check, so an unknown birthdate counts as
  // too young.
  if (!year || !month || !date) return false;
  // Leaves out the time of day, so that a birthday counts from midnight. For the age 18 on June
  // 15, 2026, the limit is June 15, 2008, and a player born that day passes.
  const latestBirthdate = new Date(today.getFullYear() - age, today.getMonth(), today.getDate());
  return new Date(year, month - 1, date) <= latestBirthdate;
}
