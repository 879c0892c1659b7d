import {randomUUID} from 'node:crypto';
import {Refusal} from '../http';
import {CHILD_GAMES, PARENT_GAME} from './games';
import type {GameAccount, Player} from './players';
import {GAMES, HIDDEN_GAME, type StoryGame} from './story';
import type {World} from './world';

export const PLATFORM = 'steam';

/** Whoever types this name finds that somebody else has linked it. */
export const TAKEN_NAME = 'taken';

interface Field {
  name: string;
  label: {en: string};
  hint?: object;
  validations: {regex: string; error_message: {en: string}}[];
}

const NAME: Field = {
  name: 'game_name',
  label: {en: 'Name in the game'},
  hint: {description: {en: 'It stands at the top of your profile in the game.'}},
  validations: [{regex: '^.{3,24}$', error_message: {en: 'A name has 3 to 24 characters'}}],
};
const NUMBER: Field = {
  name: 'game_id',
  label: {en: 'Player number'},
  hint: {link: {url: 'https://support.test/player-number', label: {en: 'Where do I find it?'}}},
  validations: [{regex: '^\\d{6,10}$', error_message: {en: 'A player number has 6 to 10 digits'}}],
};

interface Linkable {
  game: StoryGame;
  parent?: string;
  platforms?: string[];
  fields?: Field[];
  /** The link goes on in the game's own app. */
  isConfirmedInGame?: boolean;
}

/** One is linked through a platform, some by hand, one through its children. */
const LINKABLE: Linkable[] = [
  {game: GAMES.siege, platforms: [PLATFORM]},
  {game: GAMES.drift, fields: [NAME]},
  {game: GAMES.ember, fields: [NAME, NUMBER]},
  {game: HIDDEN_GAME, fields: [NAME]},
  {game: PARENT_GAME},
  ...CHILD_GAMES.map(game => ({
    game,
    parent: PARENT_GAME.id,
    fields: [NAME],
    isConfirmedInGame: game === CHILD_GAMES[1],
  })),
];

export type SignInOperation = 'register' | 'refresh';
type Operation = SignInOperation | 'updategameprofile';
type Entity = {game?: string; platform?: string};

/** The accounts that players have in games and on platforms. How a link has ended is pushed. */
export class GameAccounts {
  /** Between a call and its event, in ms. Tests change it. */
  readonly pace = {operation: 700};
  /** The sign-ins that are under way, by their code. */
  private readonly signIns = new Map<string, {playerId: string; operation: SignInOperation}>();
  private readonly expired = new Set<string>();
  /** The links that wait for an answer in the game, by their code. */
  private readonly unconfirmed = new Map<string, (isAllowed: boolean) => void>();

  constructor(private readonly world: World) {}

  /** With a filter, that game alone. */
  games(player: Player, filter?: string | null) {
    const {pictures} = this.world;
    return LINKABLE.filter(({game}) => !filter || game.id === filter).map(
      ({game, parent, platforms = [], fields = []}) => ({
        id: game.id,
        shortName: game.shortName,
        parent,
        platforms,
        fields,
        icon: pictures.gameIcon(game),
        card: pictures.gameArt(game),
        eligible: true,
        visibleOnMobile: true,
        isRegistered: game.id in player.games,
      }),
    );
  }

  /** Gives the code that the platform's page hands back. */
  beginSignIn({id}: Player, operation: SignInOperation): string {
    const code = randomUUID();
    this.signIns.set(code, {playerId: id, operation});
    return code;
  }

  /** A code is good once, and only for whoever began the sign-in. */
  endSignIn(player: Player, code: string, isPrivate: boolean): void {
    const signIn = this.signIns.get(code);
    if (signIn?.playerId !== player.id)
      throw new Refusal(400, 'platform_user_f1', 'This sign-in is not yours');
    this.signIns.delete(code);
    this.conclude(player, signIn.operation, {platform: PLATFORM}, () => {
      if (isPrivate) return 'platform_user_bg2';
      this.expired.delete(player.id);
      const number = Number.parseInt(player.id.slice(-4), 16);
      player.platforms[PLATFORM] ??= {
        id: `STEAM_0:0:${number}`,
        id64: `765611980${`${number}`.padStart(8, '0')}`,
      };
      this.world.tournaments.noteLinkedPlatform(player.id);
    });
  }

  expire({id}: Player): void {
    this.expired.add(id);
  }

  /** Gives a code where the player has to answer in the game first. */
  link(
    player: Player,
    id: string,
    operation: Operation,
    typed: Record<string, string> = {},
  ): string | undefined {
    const linkable = LINKABLE.find(({game}) => game.id === id);
    if (!linkable || linkable.game === PARENT_GAME)
      throw new Refusal(404, 'game_user_bg8', 'No such game');
    const {game, fields = [], platforms: [platform] = [], isConfirmedInGame} = linkable;
    for (const {name, validations} of fields) {
      const broken = validations.find(({regex}) => !new RegExp(regex).test(typed[name] ?? ''));
      if (broken) throw new Refusal(400, 'invalid_field', broken.error_message.en);
    }
    const attempt = () => {
      if (platform && !player.platforms[platform]) return 'game_user_bg16';
      if (platform && this.expired.has(player.id)) return 'platform_user_bg5';
      if (typed.game_name === TAKEN_NAME) return 'game_user_bg6';
      if (operation === 'register' && player.games[id]) return 'game_user_bg7';
      player.games[id] = {
        region: game.regions[0] ?? 'EU',
        skill_level: 3,
        zelvan_elo: 1000,
        ...player.games[id],
        game_id: typed.game_id ?? player.games[id]?.game_id ?? player.id,
        game_name: typed.game_name ?? player.nickname,
        tags: platform ? [] : ['manual'],
      };
      return undefined;
    };
    const entity = {game: id, platform};
    if (!isConfirmedInGame) {
      this.conclude(player, operation, entity, attempt);
      return undefined;
    }
    const code = randomUUID();
    this.unconfirmed.set(code, isAllowed =>
      this.conclude(player, operation, entity, isAllowed ? attempt : () => 'game_user_bg1'),
    );
    return code;
  }

  answerInGame(code: string, isAllowed: boolean): void {
    this.unconfirmed.get(code)?.(isAllowed);
    this.unconfirmed.delete(code);
  }

  moveTo(player: Player, id: string, region: string): GameAccount {
    const account = player.games[id];
    if (!account) throw new Refusal(404, 'game_not_linked', 'You have not linked this game');
    if (!LINKABLE.find(({game}) => game.id === id)?.game.regions.includes(region)) {
      throw new Refusal(400, 'invalid_region', 'This game is not played there');
    }
    account.region = region;
    return account;
  }

  /** `attempt` makes the change, or gives the code of why not. */
  private conclude(
    player: Player,
    operation: Operation,
    entity: Entity,
    attempt: () => string | undefined,
  ): void {
    const {world} = this;
    world.after(this.pace.operation, () => {
      const code = attempt();
      const {game} = entity;
      if (code) {
        const failure = {operation, entity, type: game ? 'game' : 'platform', error: {code}};
        world.pushToPlayer(player.id, 'account_operation_failed', failure);
        return;
      }
      world.pushToPlayer(player.id, 'account_operation_success', {
        operation,
        entity: game ? {game} : entity,
        user: game ? player.games[game] : player.platforms[PLATFORM],
      });
    });
  }
}
