import type {IntlShape} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';

// What tournaments and hubs alike ask of a player's account in their game.

export interface RequirementError {
  title: string;
  message: string;
}

type Competition = 'tournament' | 'hub';

const MIN_LEVEL = 1;
const MAX_LEVEL = 10;

/** Only two regions that are both known can differ. */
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

/** A bound of 0 is no bound, and a player without a level passes. */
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
