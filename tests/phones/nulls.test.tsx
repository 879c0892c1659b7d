import {screen} from '@testing-library/react-native/pure';
import {type Call, Router} from '#sandbox/http';
import {allVisits} from '../visit';
import {faultsOf} from './app';

/** Services write what is absent as null. */
const ABSENT = new Set([
  ...['prizes', 'queueConfiguration', 'coaches', 'substitutes', 'screeningsCompleted', 'socials'],
  ...['reward_metadata', 'target', 'value', 'number_of_members', 'number_of_players_joined'],
]);
/** A deleted account or hub leaves its rows behind in the lists of others. */
const GONE = ['competition', 'user', 'blocked', 'profile'];

function bend(sent: unknown): unknown {
  if (Array.isArray(sent)) {
    const [row] = sent;
    const orphans = GONE.filter(key => row?.[key]).map(key => ({...row, [key]: null}));
    return [...sent, ...orphans].map(bend);
  }
  if (typeof sent !== 'object' || !sent || sent instanceof Uint8Array) return sent;
  return Object.fromEntries(
    Object.entries(sent).map(([key, value]) => [key, ABSENT.has(key) ? null : bend(value)]),
  );
}

const {answer} = Router.prototype;
jest.spyOn(Router.prototype, 'answer').mockImplementation(async function (
  this: Router,
  call: Call,
) {
  const reply = await answer.call(this, call);
  return {...reply, body: bend(reply.body)};
});

const ROUTES = [
  ...['CurrentGame', 'Home', 'Championship', 'Missions', 'Hubs', 'FriendRequests'],
  'BlockedProfiles',
];

test.each(allVisits().filter(([route]) => ROUTES.includes(route)))('%s', async (route, visit) => {
  expect(await faultsOf(route, visit)).toEqual([]);
  expect(screen.queryAllByText(/\bnull\b/)).toEqual([]);
});
