/*
 * Tests the hub rules that don't need a screen: the state of the queue panel, the requirements for
 * joining, the texts for bans and roles, and the choice of a leaderboard. Titles and labels are
 * compared in English.
 */
import {DateTime} from 'luxon';
import {createIntl} from 'react-intl';
import {enMessages} from '#/l10n/catalogs';
import type {Hub} from './data/hub/types';
import type {EntityLeaderboards} from './data/leaderboards/types';
import {type Applicant, findUnmetRequirements} from './joining/requirements';
import {
  chooseLeaderboard,
  getInitialSelection,
  getRankingsQuery,
  makeOptions,
} from './leaderboard/leaderboardSelection';
import {getPanelState, type PanelConditions} from './play/getPanelState';
import {formatJoinRoles, formatQueueBanSettings} from './rules/ruleTexts';

const intl = createIntl({locale: 'en', messages: enMessages});

// The rows show which fact wins. A closed queue hides even a match that is ready, a check-in comes
// before queueing, and queueing comes before a cooldown.
test.each<[PanelConditions, string]>([
  [{isOpen: false, matchState: 'CHECK_IN'}, 'QUEUE_CLOSED'],
  [{matchState: 'CHECK_IN', isQueueing: true, isCoolingDown: true}, 'ACCEPT_MATCH'],
  [{matchState: 'CHECK_IN', checkedIn: true}, 'MATCH_ACCEPTED'],
  [{matchState: 'VOTING', checkedIn: true}, 'MATCHROOM'],
  [{isQueueing: true, isCoolingDown: true}, 'FINDING_MATCH'],
  [{isCoolingDown: true}, 'QUEUE_COOLDOWN'],
  [{}, 'PLAY'],
])('with %j, the state of the queue panel is %s', (facts, state) =>
  expect(getPanelState({isOpen: true, ...facts})).toBe(state),
);

/**
 * Returns a player who turns 18 in the given number of days. With 0, the birthday is today.
 */
function eighteenIn(days: number): Applicant {
  const {year, month, day} = DateTime.now().plus({days}).minus({years: 18});
  return {birthDate: {year: `${year}`, month: `${month}`, date: `${day}`}};
}

const adults = {sensitive: true, minAge: 18};
// A region counts only with `checkRegion`, and an unknown region passes. A minimum level without a
// maximum has no effect. Country codes match in either case, and `checkGeoLocation` also requires
// a matching `geoCountry`. For the age, a missing birth date fails, but the year 1990 alone is
// enough.
test.each<[Partial<Hub>, Applicant, string[]]>([
  [{region: 'EU', checkRegion: true}, {region: 'US'}, ['Region']],
  [{region: 'EU', checkRegion: true}, {}, []],
  [{region: 'EU'}, {region: 'US'}, []],
  [{minSkillLevel: 4, maxSkillLevel: 8}, {level: 9}, ['Skill level']],
  [{minSkillLevel: 4}, {level: 3}, []],
  [{whitelistGeoCountries: ['de']}, {country: 'DE', geoCountry: 'es'}, []],
  [{whitelistGeoCountries: ['de'], checkGeoLocation: true}, {country: 'DE'}, ['Country']],
  [adults, eighteenIn(0), []],
  [adults, eighteenIn(2), ['Age']],
  [adults, {birthDate: {year: '1990'}}, []],
  [adults, {}, ['Age']],
])('a hub with %j and a player with %j have the unmet requirements %j', (hub, player, kinds) => {
  const errors = findUnmetRequirements({guid: 'hub', ...hub}, player, intl);
  expect(errors.map(({title}) => title)).toEqual(kinds.map(kind => `${kind} restricted`));
});

test('formats ban lengths and the roles that can join a queue', () => {
  // Lengths are in minutes: 1590 is 1440 + 120 + 30, so 1 day, 2 hours and 30 minutes. Bans that
  // aren't explicitly enabled are left out.
  const bans = {
    leaver: {enabled: true, banLength: 1590},
    noShow: {enabled: false, banLength: 5},
    disqualified: [{enabled: true, banLength: 60}, {banLength: 600}],
  };
  expect(formatQueueBanSettings(bans, intl).map(({value}) => value)).toEqual([
    '1 day, 2 hours, 30 minutes',
    '1 hour',
  ]);
  const roles = [
    {guid: 'a', name: 'Premium member'},
    {guid: 'b', name: 'member'},
  ];
  // The id "gone" matches no role and is skipped.
  expect(formatJoinRoles(['a', 'gone'], roles, intl)).toBe('Premium member');
  // With the role named "member" in the list, the text becomes "Any".
  expect(formatJoinRoles(['a', 'b'], roles, intl)).toBe('Any');
});

test('initially selects the leaderboard of an ongoing event', () => {
  // The same season is both the latest and the current one, so it is labeled as ongoing. Season 1
  // has no record and is derived from the number 2.
  const season = {id: 's', season: 2};
  const record: EntityLeaderboards = {
    latestLeaderboard: season,
    currentLeaderboard: season,
    eventLeaderboards: [
      {id: 'ten', leaderboard_name: 'Cup 10'},
      {id: 'one', leaderboard_name: 'Cup 1', status: 'ONGOING'},
    ],
  };
  expect(makeOptions(record, intl).seasons.map(({label}) => label)).toEqual([
    'All time',
    'Season 2 (Ongoing)',
    'Season 1',
  ]);
  // The ongoing event wins over the ongoing season, although it is second in the list.
  expect(getRankingsQuery(getInitialSelection(record))).toEqual({leaderboardId: 'one'});
  // A season is requested by its type and number, while an event is requested by its id.
  expect(getRankingsQuery(chooseLeaderboard(record, 'season'))).toEqual({
    leaderboardType: 'hub_season',
    season: 2,
  });
  // Without a current season or an event, the selection falls back to the all-time leaderboard.
  expect(getRankingsQuery(getInitialSelection({latestLeaderboard: season}))).toEqual({
    leaderboardType: 'hub_general',
  });
});
