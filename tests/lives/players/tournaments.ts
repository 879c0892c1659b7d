import {GAMES, HUBS, TEAMS} from '#sandbox/world/story';
import {SEEDS} from '#sandbox/world/tournaments/seeds';
import {createRenderedArea, verifyEmailAddress} from './renderedArea';

const createPages = (name: string, records: readonly {id: string}[]) =>
  records.map(({id}) => ({name, params: {id}}));

/** Pages that players can find in lists and searches, and whose data may still change. */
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
    async createTeam(phone, simulation) {
      const verified = await verifyEmailAddress(phone, simulation);
      if (verified) return verified;
      const page = {name: 'CreateTeam', params: {selectedGame: GAMES.siege.id}};
      if (!(await phone.run(app => app.openPage(page)))) return undefined;
      await simulation.advanceTime(1000);
      const name = `Team ${simulation.log.length}`;
      await phone.run(app => app.typeText('Name', name));
      await phone.run(app => app.typeText('Tag', 'NEW'));
      await simulation.advanceTime(500);
      return (await phone.run(app => app.pressButton('Create')))
        ? `creates the team "${name}"`
        : undefined;
    },
    async openSearchResult(phone, {random}) {
      const page = random.pick(SEARCHABLE_PAGES);
      if (!(await phone.run(app => app.openPage(page)))) return undefined;
      return `finds ${page.name} ${page.params.id}`;
    },
  },
});

/** Simulates tournaments, teams and hubs. */
export const tournaments: typeof area = {
  ...area,
  /** At the end, changes the data of a page while the page is still loading. */
  async runFinalSteps(phone, simulation) {
    const {returnBeforePageLoads} = area.steps;
    const done = returnBeforePageLoads && (await simulation.tryStep(returnBeforePageLoads, phone));
    if (done) simulation.addToLog(phone.name, `— ${done}`);
  },
  /**
   * The following differences are correct:
   * - AcceptInvite: a player who isn't a member according to a faulty response can accept an
   *   invitation again, which opens the team or hub.
   * - Championship Matches: the phones may render a different number of rows of a long list.
   * - CreateTeam: the form shows why the last attempt has failed.
   * - EditTeam: the form keeps a picture that couldn't be uploaded.
   * - Home: the preview of a hub shows the number of members at the time when it was loaded.
   * - Hubs: the number of players in a queue is updated only by the hub's own page.
   * - JoinScreeningStep: the checkbox is set by the page with all steps, which opens this page.
   * - SelectTeam: teams of other games can't be selected, so their data may be outdated.
   * - TeamPlayersSelection: the selected players aren't saved yet.
   * - User: the number of matches is loaded only once per start.
   * - VerifyEmail: a code stays in the text field if the service has rejected it together with the
   *   login.
   */
  isAcceptable: difference =>
    /^(VerifyEmail |AcceptInvite \w+ .* is absent|User .* match(es)? is )/.test(difference) ||
    /^CreateTeam .*\.(Error|Something went wrong\.|Sign in first) is/.test(difference) ||
    /^EditTeam .*\.Cancel is/.test(difference) ||
    /^SelectTeam .*\.(Kindling|team_demo|PUBG Mobile · \d+ players?) is/.test(difference) ||
    /^(Hubs .*\.\d+|(TeamPlayersSelection|JoinScreeningStep) .*\.✓ .+|Home .*\d members) is/.test(
      difference,
    ) ||
    (difference.startsWith('Championship Matches') &&
      LARGE_TOURNAMENT_IDS.some(id => difference.includes(id))),
};
