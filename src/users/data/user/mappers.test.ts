/*
 * Checks the conversion of a user response into the store's format and back to the request format.
 */
import {
  convertUserResponseKeys,
  decamelizeUser,
  mapUserToPartialUserV1,
  mapUserV1ToUser,
} from './mappers';

test("omits missing fields, so that a merge doesn't delete anything", () => {
  // `toStrictEqual` also fails on keys whose value is undefined, which `toEqual` would ignore.
  expect(mapUserV1ToUser({id: 'me'})).toStrictEqual({
    guid: 'me',
    entityType: 'user',
    streaming: {},
    lastQuickMatches: {},
    membership: {type: 'free'},
    ongoingRooms: {},
    ongoingTournaments: {},
  });
});

test('converts all keys between snake case and camel case, except game IDs', () => {
  const user = convertUserResponseKeys(
    mapUserV1ToUser({
      id: 'me',
      matching_sound: 'large-crowd',
      platforms: {steam: {id: 'short', id64: 'long'}},
      games: {lol_EUW: {skill_level: 4, region: 'EU'}, unplayed: {}},
    }),
  );
  expect(user).toMatchObject({steamId64: 'long', games: {lol_EUW: {skillLevel: 4}}});
  // The empty `unplayed` profile is dropped here, while `lol_EUW` keeps its ID and gets
  // `skill_level` back.
  expect(decamelizeUser(user).games).toEqual({lol_EUW: {skill_level: 4, region: 'EU'}});
  expect(mapUserToPartialUserV1(user)).toMatchObject({id: 'me', matching_sound: 'large-crowd'});
});
