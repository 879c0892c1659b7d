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

const member = {hubId: 'h1', userId: 'u1'};
const READ = 'getHubMembership/h1|u1';
const refusal = (status: number, data?: unknown) =>
  new AxiosError('Refused', 'ERR', {} as never, {}, {status, data} as AxiosResponse);

describe('a membership', () => {
  const admin = {roles: ['admin', 'member'], permissions: ['view_match_logs'], user: {guid: 'u1'}};
  const stored = memberships(undefined, getHubMembership.success(READ, admin, member));

  test('loses the roles and rights that were taken away', () => {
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
    expect(memberships(undefined, demote).entities).toEqual({});
  });

  test.each([
    [404, 'loaded', []],
    [503, 'failed', ['h1|u1']],
  ])('whose read is answered with %i is %s, and leaves %j', (status, outcome, ids) => {
    const {requests, entities} = memberships(
      stored,
      getHubMembership.failure(READ, refusal(status), member),
    );
    expect([requests[READ]?.status, Object.keys(entities)]).toEqual([outcome, ids]);
  });

  const joined = joinHub.success('join', admin, member);
  const left = leaveHub.success('leave', undefined, member);
  const listed = {items: [{competition: {guid: 'h1'}}]};
  test.each([
    ['a join', 'a 404', joined, getHubMembership.failure(READ, refusal(404), member), ['h1|u1']],
    ['a leave', 'a read', left, getHubMembership.success(READ, admin, member), []],
    ['a leave', 'a list', left, getHubMemberships.success('list', listed, member), []],
  ])('stays as %s has left it when %s comes late', (_, __, change, response, ids) => {
    const asked = [
      getHubMembership.request(READ, member),
      getHubMemberships.request('list', member),
    ];
    const {entities} = [...asked, change, response].reduce(memberships, stored);
    expect(Object.keys(entities)).toEqual(ids);
  });

  test('opens the sections of which it holds one right', () => {
    const state = {hubMemberships_next: stored} as RootState;
    expect(
      selectAccessToHubSection(state, {...member, section: HubSupportTicketsRequirements}),
    ).toBe(true);
    expect(selectAccessToHubSection(state, {...member, section: HubBansRequirements})).toBe(false);
  });
});

test('organizers of the first three tiers are verified', () => {
  const isVerified = (level?: number) =>
    selectOrganizerIsVerified(
      {organizers: {entities: {o: {tier: {level}}}}} as unknown as RootState,
      {organizerId: 'o'},
    );
  expect([undefined, 0, 1, 3, 4].map(isVerified)).toEqual([false, false, true, true, false]);
});

test("of a tournament's leaderboards the whole ones are kept, until others arrive", () => {
  const pages = [{leaderboard: {id: 'a'}, rankings: []}, {leaderboard: {id: 'b'}}, {rankings: []}];
  const answers = [pages, []].map(page =>
    boards.getLeaderboardsAndRankingsByEntity.success('read', page, {
      entityType: 'championship',
      entityId: 'c',
    }),
  );
  const stored = answers.reduce(leaderboardRankings, undefined);
  expect(stored?.requests.read?.result).toEqual(['a', '', '']);
});

test('an empty answer leaves the members of a hub that were read before', () => {
  const answers = [[{user: {guid: 'u1'}}], []].map(items =>
    getHubMembers.success('read', {items}, {hubId: 'h1'}),
  );
  const stored = answers.reduce(memberships, undefined);
  expect(stored?.requests.read?.result).toEqual(['h1|u1']);
});

test.each([
  ['2030-01-01T00:00:00Z', false],
  ['2029-12-31T23:59:59.999Z', true],
  ['soon', false],
  [undefined, false],
])('an invitation until %s has expired at the turn of 2030: %s', (expiredAt, isExpired) => {
  expect(getIsInviteExpired({id: 'i', code: 'c', expiredAt}, Date.UTC(2030, 0))).toBe(isExpired);
});

test.each([
  ['invitations_br5', /^Team is full/, /no available slots/],
  ['invitations_nf0', /^You could not join/, /does not exist/],
  [undefined, /^You could not join/, /^Not now$/],
])('the refusal %s of an invitation is put into words', (code, title, description) => {
  const {formatMessage} = createIntl({locale: 'en', messages: enMessages});
  const failure = refusal(400, {message: 'Not now', payload: code && {errors: [{code}]}});
  expect(getError(failure, formatMessage)).toEqual({
    code,
    title: expect.stringMatching(title),
    description: expect.stringMatching(description),
  });
});
