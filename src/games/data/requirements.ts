import type {IntlShape} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';

// What tournaments and hubs alike ask of a player's account in their game.

export interface RequirementError {
  title: string;
  message: string;
}

type Competition = 'tournament' | 'hub';

const LOWEST_LEVEL = 1;
const HIGHEST_LEVEL = 10;

/** Only two regions that are both known can differ. */
export function isGameRegionAllowed(given: {
  checkRegion?: boolean;
  championshipRegion?: string;
  currentGameRegion?: string;
  gameRegistered?: boolean;
}): boolean {
  const {checkRegion, championshipRegion, currentGameRegion, gameRegistered} = given;
  const isTested = checkRegion && gameRegistered && championshipRegion && currentGameRegion;
  return !isTested || championshipRegion === currentGameRegion;
}

/** A bound of 0 is no bound, and a player without a level passes. */
export function isSkillLevelRequirementMet(given: {
  minChampionshipSkillLevel?: number;
  maxChampionshipSkillLevel?: number;
  playerSkillLevel?: number;
}): boolean {
  const {
    minChampionshipSkillLevel: min,
    maxChampionshipSkillLevel: max,
    playerSkillLevel: level,
  } = given;
  return !level || ((!min || level >= min) && (!max || level <= max));
}

export const regionError = (intl: IntlShape, of: Competition, region = ''): RequirementError => ({
  title: intl.formatMessage(sharedMessages.regionRestrictedTitle),
  message: intl.formatMessage(
    of === 'hub'
      ? sharedMessages.regionRestrictedMessageHub
      : sharedMessages.regionRestrictedMessage,
    {region},
  ),
});

export const skillLevelError = (
  intl: IntlShape,
  of: Competition,
  min?: number,
  max?: number,
): RequirementError => ({
  title: intl.formatMessage(sharedMessages.skillLevelRestrictedTitle),
  message: intl.formatMessage(
    of === 'hub'
      ? sharedMessages.skillLevelRestrictedMessageHub
      : sharedMessages.skillLevelRestrictedMessage,
    {min: min || LOWEST_LEVEL, max: max || HIGHEST_LEVEL},
  ),
});
