import {
  convertUserResponseKeys,
  decamelizeUser,
  mapUserToPartialUserV1,
  mapUserV1ToUser,
} from './mappers';

test('what the service leaves out is absent, so that a merge wipes nothing', () => {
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

test('keys change their case there and back, and the ids of games never', () => {
  const user = convertUserResponseKeys(
    mapUserV1ToUser({
      id: 'me',
      matching_sound: 'large-crowd',
      platforms: {steam: {id: 'short', id64: 'long'}},
      games: {lol_EUW: {skill_level: 4, region: 'EU'}, unplayed: {}},
    }),
  );
  expect(user).toMatchObject({steamId64: 'long', games: {lol_EUW: {skillLevel: 4}}});
  expect(decamelizeUser(user).games).toEqual({lol_EUW: {skill_level: 4, region: 'EU'}});
  expect(mapUserToPartialUserV1(user)).toMatchObject({id: 'me', matching_sound: 'large-crowd'});
});
