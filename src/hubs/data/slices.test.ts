/*
 * Tests the hub reducers, selectors and error helpers without rendering anything or sending
 * requests. Most reducer tests build actions by hand and pass them to a reducer in a chosen order,
 * which makes it possible to imitate late or repeated responses. The remaining tests call a
 * selector or helper directly with a small state or a made-up error.
 */
import {AxiosError, type AxiosResponse} from 'axios';
import {createIntl} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import {enMessages} from '#/l10n/catalogs';
import {getError} from './invitations/errors';
import {getIsInviteExpired} from './invitations/selectors';
import * as boards from './leaderboards/requests';
import {leaderboardRankings} from './leaderboards/slices';
import {HubBansRequirements, HubSupportTicketsRequirements} from './memberships/permissions';
import {
  getHubMembers,
  getHubMembership,
  getHubMemberships,
  joinHub,
  leaveHub,
  setHubMembershipRoles,
} from './memberships/requests';
import {selectAccessToHubSection} from './memberships/selectors';
import {hubMemberships_next as memberships} from './memberships/slice';
import {selectOrganizerIsVerified} from './organizers/selectors';

/**
 * The reducer joins these two ids into the entity key "h1|u1", which the tests below expect.
 */
const member = {hubId: 'h1', userId: 'u1'};
/**
 * The key under which the state of the membership request is stored.
 */
const READ = 'getHubMembership/h1|u1';
/**
 * Builds an error that carries a response, so that code can read its status and body as after a
 * real request.
 */
const refusal = (status: number, data?: unknown) =>
  new AxiosError('Refused', 'ERR', {} as never, {}, {status, data} as AxiosResponse);

describe('a membership', () => {
  const admin = {roles: ['admin', 'member'], permissions: ['view_match_logs'], user: {guid: 'u1'}};
  // Passing undefined makes the reducer start from its initial state, so this state contains just
  // the admin's membership.
  const stored = memberships(undefined, getHubMembership.success(READ, admin, member));

  // The new arrays must replace the old ones. If they were merged, "admin" would survive. The
  // `user` field isn't in the response and has to stay.
  test('loses the roles and permissions that were removed', () => {
    const demote = setHubMembershipRoles.success(
      'set',
      {roles: ['member'], permissions: []},
      {...member, roles: []},
    );
    expect(memberships(stored, demote).entities['h1|u1']).toEqual({
      ...admin,
      roles: ['member'],
      permissions: [],
    });
    // Changing the roles of a membership that isn't stored must not create an incomplete one.
    expect(memberships(undefined, demote).entities).toEqual({});
  });

  // A 404 is a valid answer here: the player isn't a member. The request therefore counts as
  // loaded and the stored membership is removed. A 503 says nothing about the membership, so it is
  // kept.
  test.each([
    [404, 'loaded', []],
    [503, 'failed', ['h1|u1']],
  ])(
    'after a response with status %i, the request is %s and the memberships are %j',
    (status, outcome, ids) => {
      const {requests, entities} = memberships(
        stored,
        getHubMembership.failure(READ, refusal(status), member),
      );
      expect([requests[READ]?.status, Object.keys(entities)]).toEqual([outcome, ids]);
    },
  );

  const joined = joinHub.success('join', admin, member);
  const left = leaveHub.success('leave', undefined, member);
  // A list item identifies only the hub. The user id for the entity key comes from the arguments
  // of the request.
  const listed = {items: [{competition: {guid: 'h1'}}]};
  test.each([
    [
      'joining',
      'an earlier 404',
      joined,
      getHubMembership.failure(READ, refusal(404), member),
      ['h1|u1'],
    ],
    ['leaving', 'an earlier membership', left, getHubMembership.success(READ, admin, member), []],
    ['leaving', 'an earlier list', left, getHubMemberships.success('list', listed, member), []],
  ])('keeps the result of %s if %s arrives late', (_, __, change, response, ids) => {
    // Both reads start before the change, so their responses describe the time before it. The
    // reducer has to see these actions first to recognize the responses as outdated.
    const asked = [
      getHubMembership.request(READ, member),
      getHubMemberships.request('list', member),
    ];
    // The order matters: reads start, the player joins or leaves, and then the old response
    // arrives.
    const {entities} = [...asked, change, response].reduce(memberships, stored);
    expect(Object.keys(entities)).toEqual(ids);
  });

  // The stored admin has only the permission "view_match_logs". That is enough for the support
  // tickets but not for the bans.
  test('gives access to a section with one of its permissions', () => {
    const state = {hubMemberships_next: stored} as RootState;
    expect(
      selectAccessToHubSection(state, {...member, section: HubSupportTicketsRequirements}),
    ).toBe(true);
    expect(selectAccessToHubSection(state, {...member, section: HubBansRequirements})).toBe(false);
  });
});

test('treats organizers in tiers 1 to 3 as verified', () => {
  const isVerified = (level?: number) =>
    selectOrganizerIsVerified(
      {organizers: {entities: {o: {tier: {level}}}}} as unknown as RootState,
      {organizerId: 'o'},
    );
  // An undefined level and 0 both mean that there is no tier. 3 is the last verified tier and 4
  // the first unverified one.
  expect([undefined, 0, 1, 3, 4].map(isVerified)).toEqual([false, false, true, true, false]);
});

test("stores only a tournament's leaderboards with rankings and ignores an empty response", () => {
  // Only the first item has both a leaderboard and rankings. The other two become empty strings in
  // the result, so the positions stay the same as in the response.
  const pages = [{leaderboard: {id: 'a'}, rankings: []}, {leaderboard: {id: 'b'}}, {rankings: []}];
  // Both answers use the request key "read", so the empty one would overwrite the first result if
  // it weren't ignored.
  const answers = [pages, []].map(page =>
    boards.getLeaderboardsAndRankingsByEntity.success('read', page, {
      entityType: 'championship',
      entityId: 'c',
    }),
  );
  const stored = answers.reduce(leaderboardRankings, undefined);
  expect(stored?.requests.read?.result).toEqual(['a', '', '']);
});

test("keeps a hub's members if a later response is empty", () => {
  const answers = [[{user: {guid: 'u1'}}], []].map(items =>
    getHubMembers.success('read', {items}, {hubId: 'h1'}),
  );
  // The second response has no items, yet the result of the first one must remain.
  const stored = answers.reduce(memberships, undefined);
  expect(stored?.requests.read?.result).toEqual(['h1|u1']);
});

// An invitation that ends exactly at the current time is still valid, and one that ended a
// millisecond earlier isn't. A missing or unreadable date never expires.
test.each([
  ['2030-01-01T00:00:00Z', false],
  ['2029-12-31T23:59:59.999Z', true],
  ['soon', false],
  [undefined, false],
])(
  'whether an invitation with the end date %s has expired on January 1, 2030: %s',
  (expiredAt, isExpired) => {
    expect(getIsInviteExpired({id: 'i', code: 'c', expiredAt}, Date.UTC(2030, 0))).toBe(isExpired);
  },
);

// The first code has its own title, and the second has the general title with its own description.
// Without a code, the description is the message from the service.
test.each([
  ['invitations_br5', /^Team is full/, /no available slots/],
  ['invitations_nf0', /^You could not join/, /does not exist/],
  [undefined, /^You could not join/, /^Not now$/],
])('returns a title and a description for the invitation error %s', (code, title, description) => {
  const {formatMessage} = createIntl({locale: 'en', messages: enMessages});
  const failure = refusal(400, {message: 'Not now', payload: code && {errors: [{code}]}});
  expect(getError(failure, formatMessage)).toEqual({
    code,
    title: expect.stringMatching(title),
    description: expect.stringMatching(description),
  });
});
