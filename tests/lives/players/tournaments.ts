import {GAMES, HUBS, TEAMS} from '#sandbox/world/story';
import {SEEDS} from '#sandbox/world/tournaments/seeds';
import {createRenderedArea, verifyEmailAddress} from './renderedArea';

const createPages = (name: string, records: readonly {id: string}[]) =>
  records.map(({id}) => ({name, params: {id}}));

/** What stands in lists and searches, and may still change. */
const SEARCHABLE_PAGES = [
  ...createPages(
    'Championship',
    SEEDS.filter(({status}) => status !== 'finished' && status !== 'cancelled'),
  ),
  ...createPages('Hub', Object.values(HUBS)),
  ...createPages('Team', Object.values(TEAMS)),
];

const LARGE_TOURNAMENT_IDS = SEEDS.filter(({slots}) => slots >= 128).map(({id}) => id);

const TEAMMATES = ['Mirelle', 'Tarkin_9', 'Ostrava', 'kilo.byte'];

const area = createRenderedArea({
  pages: [
    ...(['Championship', 'MyTournaments', 'Hubs', 'Hub', 'Teams', 'Team', 'TeamManage'] as const),
    ...(['SelectTeam', 'JoinSoloQueue', 'JoinScreeningSteps', 'InvitePlayers'] as const),
    ...(['InviteToTeam', 'CreateTeam', 'EditTeam', 'TeamMembers', 'AcceptInvite'] as const),
    ...(['FFAMatchRankings', 'CountriesList'] as const),
  ],
  reachablePages: ['TeamPlayersSelection', 'JoinScreeningStep'],
  buttons: [
    ...['Join hub', 'Join tournament', 'Leave queue', 'Check-in', 'Accept', 'Accept invitation'],
    ...['Decline', 'Save', 'Confirm', 'Cancel', 'Close', 'Retry', 'Invite'],
    ...['Overview', 'Teams', 'Players', 'Matches', 'Bracket', 'Standings', 'Rules', 'Leaderboard'],
  ],
  buttonSequences: [
    ['Join tournament', 'Team', 'Five Alive', 'Join tournament'],
    ['Join tournament', 'solo', 'Queue'],
    ['Invite', 'Select team', 'Five Alive', ...TEAMMATES, 'Confirm'],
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
  changingPages: {
    MyTournaments: 'tournaments/',
    Hubs: 'hubs/',
    Teams: 'teams/quit',
    SelectTeam: 'teams/quit',
    Team: 'teams/quit',
  },
  otherPlayersButtons: ['tournaments/', 'hubs/', 'teams/', 'invitations/'],
  staticPages: ['Home'],
  steps: {
    async foundsTeam(phone, simulation) {
      const verified = await verifyEmailAddress(phone, simulation);
      if (verified) return verified;
      const page = {name: 'CreateTeam', params: {selectedGame: GAMES.siege.id}};
      if (!(await phone.run(app => app.openPage(page)))) return undefined;
      await simulation.advanceTime(1000);
      const name = `Team ${simulation.log.length}`;
      await phone.run(app => app.typeText('Name', name));
      await phone.run(app => app.typeText('Tag', 'NEW'));
      await simulation.advanceTime(500);
      return (await phone.run(app => app.pressButton('Create'))) ? `founds "${name}"` : undefined;
    },
    async finds(phone, {random}) {
      const page = random.pick(SEARCHABLE_PAGES);
      if (!(await phone.run(app => app.openPage(page)))) return undefined;
      return `finds ${page.name} ${page.params.id}`;
    },
  },
});

/** Tournaments, with the teams and hubs that lead to them. */
export const tournaments: typeof area = {
  ...area,
  /** The last that is looked at changes just then. */
  async runFinalSteps(phone, simulation) {
    const {glances} = area.steps;
    const done = glances && (await simulation.tryStep(glances, phone));
    if (done) simulation.addToLog(phone.name, `— ${done}`);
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
  isAcceptable: difference =>
    /^(VerifyEmail |AcceptInvite \w+ .* is absent|User .* match(es)? is )/.test(difference) ||
    /^CreateTeam .*\.(Error|Something went wrong\.|Sign in first) is/.test(difference) ||
    /^EditTeam .*\.Cancel is/.test(difference) ||
    /^SelectTeam .*\.(Kindling|team_demo|Ember · \d+ members) is/.test(difference) ||
    /^(Hubs .*\.\d+|(TeamPlayersSelection|JoinScreeningStep) .*\.✓ .+|Home .*\d members) is/.test(
      difference,
    ) ||
    (difference.startsWith('Championship Matches') &&
      LARGE_TOURNAMENT_IDS.some(id => difference.includes(id))),
};
