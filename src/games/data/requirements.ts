import type {IntlShape} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';

// The requirements that a player's game account must meet to join a tournament or hub.

export interface RequirementError {
  title: string;
  message: string;
}

type Competition = 'tournament' | 'hub';

const MIN_LEVEL = 1;
const MAX_LEVEL = 10;

/**
 * Whether the player's region meets the requirements of a tournament or hub. If a region is
 * unknown, the player isn't rejected.
 */
export function isGameRegionAllowed(options: {
  checkRegion?: boolean;
  championshipRegion?: string;
  currentGameRegion?: string;
  gameRegistered?: boolean;
}): boolean {
  const {checkRegion, championshipRegion, currentGameRegion, gameRegistered} = options;
  const canCompare = checkRegion && gameRegistered && championshipRegion && currentGameRegion;
  return !canCompare || championshipRegion === currentGameRegion;
}

/**
 * Whether the player's skill level is within the limits of a tournament or hub. A limit of 0 means
 * no limit. Players without a skill level meet every requirement.
 */
export function isSkillLevelRequirementMet(options: {
  minChampionshipSkillLevel?: number;
  maxChampionshipSkillLevel?: number;
  playerSkillLevel?: number;
}): boolean {
  const {
    minChampionshipSkillLevel: min,
    maxChampionshipSkillLevel: max,
    playerSkillLevel: level,
  } = options;
  return !level || ((!min || level >= min) && (!max || level <= max));
}

export const createRegionError = (
  intl: IntlShape,
  competition: Competition,
  region = '',
): RequirementError => ({
  title: intl.formatMessage(sharedMessages.regionRestrictedTitle),
  message: intl.formatMessage(
    competition === 'hub'
      ? sharedMessages.regionRestrictedMessageHub
      : sharedMessages.regionRestrictedMessage,
    {region},
  ),
});

export const createSkillLevelError = (
  intl: IntlShape,
  competition: Competition,
  min?: number,
  max?: number,
): RequirementError => ({
  title: intl.formatMessage(sharedMessages.skillLevelRestrictedTitle),
  message: intl.formatMessage(
    competition === 'hub'
      ? sharedMessages.skillLevelRestrictedMessageHub
      : sharedMessages.skillLevelRestrictedMessage,
    {min: min || MIN_LEVEL, max: max || MAX_LEVEL},
  ),
});
