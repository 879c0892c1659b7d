import {GAMES, HUBS, TEAMS} from '#sandbox/world/story';
import {SEEDS} from '#sandbox/world/tournaments/seeds';
import {drawnArea, verifiesAddress} from './drawnArea';

const open = (name: string, those: readonly {id: string}[]) =>
  those.map(({id}) => ({name, params: {id}}));

/** What stands in lists and searches, and may still change. */
const FOUND = [
  ...open(
    'Championship',
    SEEDS.filter(({status}) => status !== 'finished' && status !== 'cancelled'),
  ),
  ...open('Hub', Object.values(HUBS)),
  ...open('Team', Object.values(TEAMS)),
];

const LARGE = SEEDS.filter(({slots}) => slots >= 128).map(({id}) => id);

const MATES = ['Mirelle', 'Tarkin_9', 'Ostrava', 'kilo.byte'];

const area = drawnArea({
  pages: [
    ...(['Championship', 'MyTournaments', 'Hubs', 'Hub', 'Teams', 'Team', 'TeamManage'] as const),
    ...(['SelectTeam', 'JoinSoloQueue', 'JoinScreeningSteps', 'InvitePlayers'] as const),
    ...(['InviteToTeam', 'CreateTeam', 'EditTeam', 'TeamMembers', 'AcceptInvite'] as const),
    ...(['FFAMatchRankings', 'CountriesList'] as const),
  ],
  leadsTo: ['TeamPlayersSelection', 'JoinScreeningStep'],
  presses: [
    ...['Join hub', 'Join tournament', 'Leave queue', 'Check-in', 'Accept', 'Accept invitation'],
    ...['Decline', 'Save', 'Confirm', 'Cancel', 'Close', 'Retry', 'Invite'],
    ...['Overview', 'Teams', 'Players', 'Matches', 'Bracket', 'Standings', 'Rules', 'Leaderboard'],
  ],
  roads: [
    ['Join tournament', 'Team', 'Five Alive', 'Join tournament'],
    ['Join tournament', 'solo', 'Queue'],
    ['Invite', 'Select team', 'Five Alive', ...MATES, 'Confirm'],
    ['Manage team', 'Edit: Players', 'Ostrava', 'Jun', 'Confirm', 'Confirm'],
    ['Manage team', 'Edit: Substitutes', 'Jun', 'Confirm', 'Confirm'],
    ['Manage team', 'Captain', 'Mirelle', 'Confirm', 'Confirm'],
    ['Leave tournament', 'Leave'],
    ['More Options', 'Leave tournament', 'Disband the team'],
    ['More Options', 'Leave tournament', 'Leave team'],
    ['More', 'Leave Hub', 'Leave'],
    ['More', 'Leave team'],
    ['More', 'Delete team'],
    ['More: Jun', 'Promote to officer'],
    ['More: Jun', 'Promote to leader'],
    ['More: Jun', 'Remove'],
    ['Invite players', 'Invite'],
    ['Code of conduct', 'I will keep to this', 'Submit'],
    ['Edit', 'Gallery', 'Save'],
  ],
  lists: {
    MyTournaments: 'tournaments/',
    Hubs: 'hubs/',
    Teams: 'teams/quit',
    SelectTeam: 'teams/quit',
    Team: 'teams/quit',
  },
  others: ['tournaments/', 'hubs/', 'teams/', 'invitations/'],
  still: ['Home'],
  steps: {
    async foundsTeam(phone, evening) {
      const verified = await verifiesAddress(phone, evening);
      if (verified) return verified;
      const page = {name: 'CreateTeam', params: {selectedGame: GAMES.siege.id}};
      if (!(await phone.does(app => app.open(page)))) return undefined;
      await evening.pass(1000);
      const name = `Team ${evening.story.length}`;
      await phone.does(app => app.type('Name', name));
      await phone.does(app => app.type('Tag', 'NEW'));
      await evening.pass(500);
      return (await phone.does(app => app.press('Create'))) ? `founds "${name}"` : undefined;
    },
    async finds(phone, {chance}) {
      const page = chance.pick(FOUND);
      if (!(await phone.does(app => app.open(page)))) return undefined;
      return `finds ${page.name} ${page.params.id}`;
    },
  },
});

/** Tournaments, with the teams and hubs that lead to them. */
export const tournaments: typeof area = {
  ...area,
  /** The last that is looked at changes just then. */
  async lastly(phone, evening) {
    const {glances} = area.steps;
    const done = glances && (await evening.attempt(glances, phone));
    if (done) evening.tell(phone.name, `— ${done}`);
  },
  /**
   * Teams of other games can't be chosen: they stand there as the phone last heard of them, also those
   * that a queue has put together. How many queue in a hub is known from its page. Who is ticked for a
   * line-up is not saved yet. The card of a link to a hub counts its members as when it was read. Of
   * many matches one phone draws some rows more than another. A form tells why its last press failed, and
   * a picture that couldn't be uploaded waits in it. A code that was refused with its login waits in its
   * boxes. Whom a service has called no member is offered to join, which leads inside. How often somebody
   * has played is asked once. A step's box is ticked by the page of all steps, which leads there.
   */
  isRight: difference =>
    /^(VerifyEmail |AcceptInvite \w+ .* is absent|User .* match(es)? is )/.test(difference) ||
    /^CreateTeam .*\.(Error|Something went wrong\.|Sign in first) is/.test(difference) ||
    /^EditTeam .*\.Cancel is/.test(difference) ||
    /^SelectTeam .*\.(Kindling|team_demo|Ember · \d+ members) is/.test(difference) ||
    /^(Hubs .*\.\d+|(TeamPlayersSelection|JoinScreeningStep) .*\.✓ .+|Home .*\d members) is/.test(
      difference,
    ) ||
    (difference.startsWith('Championship Matches') && LARGE.some(id => difference.includes(id))),
};
