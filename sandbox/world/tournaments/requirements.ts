/*
 * Checks one player against a tournament's entry conditions and returns the outcome as a list,
 * without throwing or storing anything. Limits come from the seed's checks, with defaults that let
 * players through. The first five conditions are listed whether met or not. Screening is listed
 * only if the tournament has one, and email and age only while they are unmet.
 */
import type {Player} from '../players';
import type {Tournament} from './tournament';

interface Requirement {
  type: string;
  isMet: boolean;
  /** With easy join, players can join before they meet this requirement. */
  canBePending?: boolean;
  /** The service's error code if the requirement isn't met. */
  code: string;
  parameters: unknown[];
  /** The end of the service's error message, which starts with the player's name. */
  reason?: string;
}

const REASONS: Record<string, string> = {
  GAME: 'has not linked the game',
  SKILL_LEVEL: 'does not have the skill level for this tournament',
  COUNTRIES_ALLOWED: 'is not from a country that this tournament is open to',
  MEMBERSHIP: 'does not have the membership that this tournament asks for',
};

/** Returns the conditions for a player to join a tournament, and whether they are met. */
export function getRequirements(
  {seed, screening}: Tournament,
  player: Player,
  now: number,
): Requirement[] {
  const {
    minSkillLevel = 1,
    maxSkillLevel = 10,
    minAge = 0,
    memberships,
    whitelistGeoCountries,
    emailVerified,
  } = seed.checks ?? {};
  const {nickname, birthdate} = player;
  const account = player.games[seed.game];
  // Without a linked account the level counts as the minimum, so a missing game fails GAME but not
  // SKILL_LEVEL as well.
  const level = account?.skill_level ?? minSkillLevel;
  // Months start at 0 in `Date.UTC`. With a `minAge` of 40, a birthdate of 15 June 2000 gives
  // midnight UTC on 15 June 2040.
  const minAgeReachedAt = Date.UTC(
    Number(birthdate.year) + minAge,
    Number(birthdate.month) - 1,
    Number(birthdate.date),
  );
  // EMAIL and AGE are built without this helper, so they don't get `canBePending`.
  const createRequirement = (
    type: string,
    isMet: boolean,
    code: string,
    parameters: unknown[] = [nickname],
  ) => ({type, isMet, code, parameters, reason: REASONS[type], canBePending: true});
  // An absent country or membership list admits everybody, but an empty one admits nobody.
  // Whitelisted countries must be in upper case to match.
  return [
    createRequirement('GAME', Boolean(account), 'champ_br3'),
    createRequirement('GAME_REGION', !account || account.region === seed.region, 'comp_br39', [
      seed.game,
      account?.region,
      seed.region,
      nickname,
    ]),
    createRequirement(
      'SKILL_LEVEL',
      level >= minSkillLevel && level <= maxSkillLevel,
      'comp_br21',
      [minSkillLevel, maxSkillLevel],
    ),
    createRequirement(
      'COUNTRIES_ALLOWED',
      whitelistGeoCountries?.includes(player.country.toUpperCase()) ?? true,
      'comp_br79',
    ),
    createRequirement(
      'MEMBERSHIP',
      memberships?.some(type => player.memberships.includes(type)) ?? true,
      'champ_br2',
    ),
    ...(screening
      ? [createRequirement('SCREENING', screening.hasPassed(player.id), 'champ_br3')]
      : []),
    ...(emailVerified && !player.email_verified
      ? [{type: 'EMAIL', isMet: false, code: 'champ_f11', parameters: [nickname]}]
      : []),
    ...(minAgeReachedAt > now
      ? [{type: 'AGE', isMet: false, code: 'champ_f18', parameters: [nickname]}]
      : []),
  ];
}
