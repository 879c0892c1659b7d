/*
 * Tests the pure rules behind the team panel: which message and final status a team gets, how
 * line-ups are compared and changed, and how members are assembled from several sources. The
 * tables start from a neutral situation or a short line-up notation, so that each row states only
 * what matters to its case.
 */
import type {Registration} from '#/tournaments/data/registration/types';
import {
  applyCaptainChange,
  assignRole,
  createTeamBannerMembers,
  fillMissingRoles,
  isSameLineUp,
  type MemberSources,
} from './members';
import {getFinalStatus, getTeamStatusKey, type TeamSituation} from './status';

const NOTHING: TeamSituation = {
  arePlayersRequired: false,
  isPreRegistration: false,
  isFull: false,
  hasReservedSlot: false,
  isCheckInDue: false,
  isRegistered: false,
  isLeader: false,
};
const CROWDED_OUT = {isPreRegistration: true, isFull: true};
const WITH_ROOM = {isPreRegistration: true, isRegistered: true};

// The rows also fix the priority of the messages. Missing players come before a full tournament,
// and a reserved slot silences the message about fullness. Without pre-registration, a full
// tournament alone gives no message.
test.each<[Partial<TeamSituation>, string | undefined]>([
  [{...CROWDED_OUT, arePlayersRequired: true}, 'xPlayersRequiredDescription'],
  [{...CROWDED_OUT, isCheckInDue: true}, 'tournamentIsFullCheckInIfSlotBecomesAvailable'],
  [CROWDED_OUT, 'tournamentIsFullPlayIfSlotBecomesAvailable'],
  [{...CROWDED_OUT, hasReservedSlot: true}, undefined],
  [{...WITH_ROOM, isLeader: true}, 'youMustCheckInToConfirm'],
  [WITH_ROOM, 'captainNeedsToTakeActionToConfirmPlaceInTournament'],
  [{...WITH_ROOM, isCheckInDue: true}, 'yourCaptainMustCheckInToConfirm'],
  [{isCheckInDue: true, isLeader: true}, 'youMustCheckInToConfirm'],
  [{isFull: true}, undefined],
])('in the situation %j, the message key of the team is %s', (situation, message) => {
  expect(getTeamStatusKey({...NOTHING, ...situation})).toBe(message);
});

test.each([
  ['disqualified', 'eliminated'],
  ['eliminated', 'eliminated'],
  ['cancelled', 'cancelled'],
  ['playing', undefined],
  [undefined, undefined],
])('a team with the subscription status %s has the final status %s', (status, finalStatus) => {
  expect(getFinalStatus(status)).toBe(finalStatus);
});

/**
 * Each character becomes a player ID: `lineUp('b', 'abd')` has the captain `b` and the roster `a`,
 * `b`, `d`.
 */
const lineUp = (leader: string, roster: string) => fillMissingRoles({leader, roster: [...roster]});

// The line-up before the request is `a:abc` in each row. In the second row, `c` has left in the
// meantime and the request changed only the captain, so `b` is applied to the current roster and
// `b:ab` is sent. In the third row, the request also swapped `c` for `d`, so nothing is sent.
test.each([
  ['nothing has changed', lineUp('b', 'abd'), lineUp('b', 'abd'), 'b:abd'],
  ['another player has left', lineUp('b', 'abc'), lineUp('a', 'ab'), 'b:ab'],
  [
    'a player has left and other changes were requested too',
    lineUp('b', 'abd'),
    lineUp('a', 'ab'),
    undefined,
  ],
  ['the new captain has left', lineUp('b', 'abc'), lineUp('a', 'ac'), undefined],
])(
  'applies a confirmed captain change only if it is still valid: %s',
  (_, requestedLineUp, now, sent) => {
    const next = applyCaptainChange(requestedLineUp, lineUp('a', 'abc'), now);
    expect(next && `${next.leader}:${next.roster.join('')}`).toBe(sent);
  },
);

describe('createTeamBannerMembers', () => {
  const registration: Registration = {
    id: 'r',
    players: [
      {id: 'a', status: 'PLAYER_READY'},
      {id: 'b', roles: ['OWNER'], status: 'PLAYER_PENDING'},
    ],
  };
  // The registration names `b` as owner while the entry names `a` as leader, so the tests can tell
  // which source wins. Only `a` has a summary, and its two games check that the skill level is the
  // one for `cs2`, 7 instead of 2.
  const sources: MemberSources = {
    championship: {id: 'c', game: 'cs2', status: 'join'},
    subscription: {id: 's', leader: 'a', team: {id: 't', members: [{id: 'b', nickname: 'Pushed'}]}},
    summaries: [
      {
        id: 'a',
        nickname: 'Ann',
        games: [
          {game: 'other', skill_level: 2},
          {game: 'cs2', skill_level: 7},
        ],
      },
    ],
  };
  const ids = ['a', 'b', 'unknown'];

  test('lists the captain first, even if their summary has not loaded', () => {
    // `toMatchObject` also compares the length of arrays, so this proves that the ID `unknown`,
    // which is in no source, is left out.
    expect(createTeamBannerMembers(ids, {...sources, registration})).toMatchObject([
      {nickname: 'Pushed', isLeader: true, ready: false},
      {nickname: 'Ann', skillLevel: 7, ready: true},
    ]);
  });

  test('returns undefined until the registration has loaded, unless the tournament is over', () => {
    expect(createTeamBannerMembers(ids, sources)).toBeUndefined();
    // Without a registration, the entry's leader `a` is the captain, and both players count as
    // ready.
    expect(
      createTeamBannerMembers(ids, {...sources, championship: {id: 'c', status: 'finished'}}),
    ).toMatchObject([
      {id: 'a', isLeader: true, ready: true},
      {id: 'b', isLeader: false, ready: true},
    ]);
  });
});

test('ignores the order and missing lists of a line-up, and saves a removed coach as an empty list', () => {
  const stored = {leader: 'a', roster: ['a', 'b']};
  expect(isSameLineUp(stored, {leader: 'a', roster: ['b', 'a'], coaches: []})).toBe(true);
  expect(isSameLineUp(stored, {...stored, leader: 'b'})).toBe(false);
  // The new roster replaces the old one, so `b` drops out. `c` moves from the coaches to the
  // roster, which must leave `coaches` as an empty list.
  const promoted = assignRole({...stored, coaches: ['c']}, 'roster', ['a', 'c']);
  expect(fillMissingRoles(promoted)).toEqual({
    leader: 'a',
    roster: ['a', 'c'],
    coaches: [],
    substitutes: [],
  });
});
