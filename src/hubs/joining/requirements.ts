/*
 * Compares a player's data with a hub's entry rules and builds a localized error for each rule
 * that fails. The checks for region, skill level, country and age run independently in that order,
 * so one player can get several errors, and an empty array means that the player may join. Whether
 * the game is linked isn't decided here: `useHubRequirements` reports that separately.
 */
import {DateTime} from 'luxon';
import type {IntlShape} from 'react-intl';
import type {BirthDate} from '#/auth/session/types';
import {
  createRegionError,
  createSkillLevelError,
  isGameRegionAllowed,
  isSkillLevelRequirementMet,
  type RequirementError,
} from '#/games/data/requirements';
import type {Hub} from '#/hubs/data/hub/types';
import {sharedMessages} from '#/l10n/sharedMessages';

export interface Applicant {
  /** The region of the player's account in the hub's game. */
  region?: string;
  level?: number;
  country?: string;
  geoCountry?: string;
  birthDate?: BirthDate | null;
}

/** Returns false if the player's year of birth is unknown. */
export function isUserOldEnough(birthDate?: BirthDate | null, minAge?: number): boolean {
  // A `minAge` of 0 or undefined also gives false, so callers must check first that the hub has an
  // age limit.
  if (!birthDate?.year || !minAge) return false;
  // A missing, zero or non-numeric month or day becomes 1. With only the year 2000, the date is 1
  // January 2000.
  const toInteger = (part?: string) => Math.trunc(Number(part)) || 1;
  const dateOfBirth = DateTime.local(
    toInteger(birthDate.year),
    toInteger(birthDate.month),
    toInteger(birthDate.date),
  );
  // The birthday itself counts: with a `minAge` of 18, someone born on 10 May 2000 passes from
  // local midnight on 10 May 2018.
  return dateOfBirth.plus({years: minAge}) <= DateTime.now();
}

/** Returns the texts for each of the hub's requirements that the player doesn't meet. */
export function findUnmetRequirements(
  hub: Hub,
  player: Applicant,
  intl: IntlShape,
): RequirementError[] {
  const {minSkillLevel: min, maxSkillLevel: max, whitelistGeoCountries: countries, minAge} = hub;
  const errors: RequirementError[] = [];
  const isInRegion = isGameRegionAllowed({
    checkRegion: hub.checkRegion,
    championshipRegion: hub.region,
    currentGameRegion: player.region,
    gameRegistered: true,
  });
  if (!isInRegion) errors.push(createRegionError(intl, 'hub', hub.region));

  const hasLevel = isSkillLevelRequirementMet({
    minChampionshipSkillLevel: min,
    maxChampionshipSkillLevel: max,
    playerSkillLevel: player.level,
  });
  // The text names both limits, so a hub that sets only one of them gives no error here.
  if (min && max && !hasLevel) errors.push(createSkillLevelError(intl, 'hub', min, max));

  const country = (hub.checkGeoLocation ? player.geoCountry : player.country)?.toLowerCase();
  // An empty list admits every country. Otherwise, a player whose country is unknown matches no
  // entry and gets the error.
  if (countries?.length && !countries.some(allowed => allowed.toLowerCase() === country)) {
    errors.push({
      title: intl.formatMessage(sharedMessages.countryRestrictedTitle),
      message: intl.formatMessage(sharedMessages.countryRestrictedMessageHub, {
        countries: countries.join(', '),
      }),
    });
  }
  // Only sensitive hubs check the age. An unknown birth year counts as too young.
  if (hub.sensitive && minAge && !isUserOldEnough(player.birthDate, minAge)) {
    errors.push({
      title: intl.formatMessage(sharedMessages.ageRestrictedTitle),
      message: intl.formatMessage(sharedMessages.ageRestrictedMessageHub, {age: minAge}),
    });
  }
  return errors;
}
