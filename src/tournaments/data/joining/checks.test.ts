/*
 * Pins down the rules that decide whether a player may join a championship: skill level, region,
 * free slots, age and country. Most cases are tables whose rows hold the inputs and the expected
 * result, and the last test runs the combined check twice on the same user.
 */
import {isGameRegionAllowed, isSkillLevelRequirementMet} from '#/games/data/requirements';
import {checkJoinRequirements, isChampionshipFull} from './checks';

// Both limits are inclusive: 4 and 6 pass, while 3 and 7 fail. A level of undefined or 0 passes
// even with a minimum of 4, and a maximum of 0 sets no upper limit, so 10 passes.
test.each([
  [undefined, 4, 6, true],
  [0, 4, 6, true],
  [4, 4, 6, true],
  [6, 4, 6, true],
  [3, 4, 6, false],
  [7, 4, 6, false],
  [10, 4, 0, true],
  [1, undefined, 6, true],
  [7, 0, 6, false],
])(
  'skill level %s with the minimum %s and the maximum %s is allowed: %s',
  (playerSkillLevel, minChampionshipSkillLevel, maxChampionshipSkillLevel, isMet) => {
    expect(
      isSkillLevelRequirementMet({
        playerSkillLevel,
        minChampionshipSkillLevel,
        maxChampionshipSkillLevel,
      }),
    ).toBe(isMet);
  },
);

test.each([
  [{}, false],
  [{currentGameRegion: 'EU'}, true],
  [{checkRegion: false}, true],
  [{gameRegistered: false}, true],
  [{championshipRegion: ''}, true],
])('a player from another region is allowed with %j: %s', (changes, isAllowed) => {
  // Unchanged, these values are refused, so each later row shows that its single change is enough
  // to let the player in.
  const given = {
    checkRegion: true,
    gameRegistered: true,
    championshipRegion: 'EU',
    currentGameRegion: 'NA',
  };
  expect(isGameRegionAllowed({...given, ...changes})).toBe(isAllowed);
});

test.each([
  [{currentSubscriptions: 8}, false, false],
  [{slots: 8, currentSubscriptions: 8}, false, true],
  [{slots: 8, currentSubscriptions: 20}, true, false],
  [{slots: 8, currentSubscriptions: 20, participants: {withReservedSlot: 8}}, true, true],
])(
  'the championship %j with pre-registration %s is full: %s',
  (championship, isPreRegistration, full) => {
    expect(isChampionshipFull(championship, isPreRegistration)).toBe(full);
  },
);

test.each([
  ['15', true],
  ['16', false],
  [undefined, false],
  ['x', false],
])('a player born on June %s, 2008 is 18 years old on June 15, 2026: %s', (date, isOfAge) => {
  // The profile counts months from 1 and `Date` from 0, so '6' and 5 both mean June.
  const user = {birthdate: {year: '2008', month: '6', date}};
  expect(
    checkJoinRequirements({minAge: 18, sensitive: true}, user, new Date(2026, 5, 15)).minAge,
  ).toBe(isOfAge);
});

test('checks the country of the profile or the location, and requires a linked game', () => {
  const user = {country: 'fr', geolocation: {country_code: 'DE'}};
  const checks = {whitelistGeoCountries: ['FR'], minAge: 18};
  expect(checkJoinRequirements(checks, user)).toEqual({
    game: true,
    region: true,
    skillLevel: true,
    country: true,
  });
  // The location DE now replaces the profile's country, and the missing game fails the skill level
  // too.
  expect(
    checkJoinRequirements({...checks, checkGeoLocation: true, checkGame: true, game: 'cs2'}, user),
  ).toEqual({game: false, region: true, skillLevel: false, country: false});
});
