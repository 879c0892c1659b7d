/*
 * Checks the mission and reward texts against the real English and Russian catalogs, so a changed
 * translation can fail these tests too. Also checks where descriptions are cut and which domain
 * the upgrade link uses.
 */
import {createIntl} from 'react-intl';
import type {CampaignMission} from '#/missions/data/campaigns/types';
import messages from '../../../catalogs/en.json';
import ru from '../../../catalogs/ru.json';
import {makeUpgradeLink} from './links';
import {getMissionSubtitle, getMissionTitle, getRewardTitle, shortenDescription} from './texts';

const intl = createIntl({locale: 'en', messages});
const party = {conditions: [{type: 'minimum_party_size', party_size: {value: 3}}]};
/**
 * Each character becomes one place, so 'ABCDE' gives five: two are named and 5 - 2 = 3 are
 * counted. An empty string gives an empty whitelist, which differs from no whitelist.
 */
const within = (names: string) => ({
  valid_entities: {type: 'custom' as const, whitelist: [...names].map(name => ({id: name, name}))},
});

test.each<[Partial<CampaignMission>, string, string]>([
  [{target: 1}, 'Win 1 match', 'Play in any ZELVAN Matchmaking'],
  [{type: 'kills', ...within('')}, '', ''],
  [{type: 'matches', ...within('ABCDE')}, 'Play 5 matches', 'Play in A • B + 3 more'],
  [
    {name: 'Weekend', ...party, ...within('A')},
    'Party mission • Weekend',
    'Play in A with a party of 3 or more',
  ],
])('returns the title and subtitle of a mission with %j', (fields, title, subtitle) => {
  const mission: CampaignMission = {id: 'm', type: 'wins', target: 5, status: 'active', ...fields};
  expect([getMissionTitle(mission, intl), getMissionSubtitle(mission, intl)]).toEqual([
    title,
    subtitle,
  ]);
});

test('uses the plural forms of the language for points', () => {
  const russian = createIntl({locale: 'ru', messages: ru});
  // Russian needs three forms here: 1 takes "one", 3 takes "few" and 1500 takes "many".
  const titles = [1, 3, 1500].map(amount => getRewardTitle({points: {amount}} as never, russian));
  expect(titles).toEqual(['1 очко ZELVAN', '3 очка ZELVAN', '1\u00a0500 очков ZELVAN']);
});

test('shortens a long description at a space if possible', () => {
  const a = (count: number) => 'a'.repeat(count);
  expect(shortenDescription(a(200))).toBe(a(200));
  // The text has 150 + 1 + 50 = 201 characters, one too many, so it ends at the space. The next
  // has no space and is cut at exactly 200.
  expect(shortenDescription(`${a(150)} ${a(50)}`)).toBe(`${a(150)}\u200b\u200b...`);
  expect(shortenDescription(a(250))).toBe(`${a(200)}\u200b\u200b...`);
});

test('links to the production website even in test builds', () => {
  const sites = {
    _ZELVAN_DOMAIN_: 'https://stage.test',
    __PRODUCTION_DOMAIN__: 'https://zelvan.test',
  };
  Object.assign(globalThis, sites);
  expect(makeUpgradeLink()).toBe('https://zelvan.test/en/upgrade?cp=mobile_missions');
});
