import {randomUUID} from 'node:crypto';
import {HttpError} from '../http';
import {CHILD_GAMES, PARENT_GAME} from './games';
import type {GameAccount, Player} from './players';
import {GAMES, HIDDEN_GAME, type StoryGame, UNPLAYED_GAMES} from './story';
import type {World} from './world';

export const PLATFORM = 'steam';

/** Linking a game with this name fails, as if another player had already linked that account. */
export const TAKEN_NAME = 'taken';

interface FormField {
  name: string;
  label: {en: string};
  createHint(websiteUrl: string): object;
  validations: {regex: string; error_message: {en: string}}[];
}

const NAME_FIELD: FormField = {
  name: 'game_name',
  label: {en: 'Name in the game'},
  createHint: () => ({description: {en: 'It stands at the top of your profile in the game.'}}),
  validations: [{regex: '^.{3,24}$', error_message: {en: 'A name has 3 to 24 characters'}}],
};
const NUMBER_FIELD: FormField = {
  name: 'game_id',
  label: {en: 'Player number'},
  createHint: websiteUrl => ({
    link: {url: `${websiteUrl}/help/player-number`, label: {en: 'Where do I find it?'}},
  }),
  validations: [{regex: '^\\d{6,10}$', error_message: {en: 'A player number has 6 to 10 digits'}}],
};

interface LinkableGame {
  game: StoryGame;
  parent?: string;
  platforms?: string[];
  fields?: FormField[];
  /** Whether the player must confirm the link in the game's own app. */
  isConfirmedInGame?: boolean;
}

/** The games that players can link: with a platform account, by filling in a form or per region. */
const LINKABLE_GAMES: LinkableGame[] = [
  {game: GAMES.siege, platforms: [PLATFORM]},
  {game: GAMES.drift, fields: [NAME_FIELD]},
  {game: GAMES.pubgMobile, fields: [NAME_FIELD, NUMBER_FIELD]},
  {game: HIDDEN_GAME, fields: [NAME_FIELD]},
  {game: PARENT_GAME},
  ...CHILD_GAMES.map(game => ({
    game,
    parent: PARENT_GAME.id,
    fields: [NAME_FIELD],
    isConfirmedInGame: game === CHILD_GAMES[1],
  })),
  ...Object.values(UNPLAYED_GAMES).map(game => ({game, fields: [NAME_FIELD]})),
];

function requireValidFields(fields: FormField[], values: Record<string, string>): void {
  for (const {name, validations} of fields) {
    const failedValidation = validations.find(
      ({regex}) => !new RegExp(regex).test(values[name] ?? ''),
    );
    if (failedValidation)
      throw new HttpError(400, 'invalid_field', failedValidation.error_message.en);
  }
}

export type SignInOperation = 'register' | 'refresh';
type Operation = SignInOperation | 'updategameprofile';
type AccountEntity = {game?: string; platform?: string};

/** The players' accounts in games and on platforms. The result of a change is sent as an event. */
export class GameAccounts {
  /** The time in ms between a request and the event with its result. Tests change this value. */
  readonly delays = {operation: 700};
  /** Platform sign-ins that aren't finished yet, by code. */
  private readonly pendingSignIns = new Map<
    string,
    {playerId: string; operation: SignInOperation}
  >();
  private readonly expiredPlayerIds = new Set<string>();
  /** Callbacks for links that the player must still confirm in the game, by code. */
  private readonly pendingConfirmations = new Map<string, (isAllowed: boolean) => void>();

  constructor(private readonly world: World) {}

  /** Returns all games that can be linked, or only the game with the ID `filter`. */
  getGames(player: Player, filter?: string | null) {
    const {pictures, url} = this.world;
    return LINKABLE_GAMES.filter(({game}) => !filter || game.id === filter).map(
      ({game, parent, platforms = [], fields = []}) => ({
        id: game.id,
        shortName: game.shortName,
        parent,
        platforms,
        fields: fields.map(({createHint, ...field}) => ({...field, hint: createHint(url)})),
        icon: pictures.getGameIconUrl(game),
        card: pictures.getGameArtUrl(game),
        eligible: true,
        visibleOnMobile: !game.isDesktopOnly,
        isRegistered: game.id in player.games,
      }),
    );
  }

  /** Returns a code that the platform's sign-in page sends back to `finishSignIn`. */
  startSignIn({id}: Player, operation: SignInOperation): string {
    const code = randomUUID();
    this.pendingSignIns.set(code, {playerId: id, operation});
    return code;
  }

  /** Links the platform account. Each code works once, and only for the player who requested it. */
  finishSignIn(player: Player, code: string, isPrivate: boolean): void {
    const signIn = this.pendingSignIns.get(code);
    if (signIn?.playerId !== player.id)
      throw new HttpError(400, 'platform_user_f1', 'This sign-in is not yours');
    this.pendingSignIns.delete(code);
    this.finishOperation(player, signIn.operation, {platform: PLATFORM}, () => {
      if (isPrivate) return 'platform_user_bg2';
      this.expiredPlayerIds.delete(player.id);
      const number = Number.parseInt(player.id.slice(-4), 16);
      player.platforms[PLATFORM] ??= {
        id: `STEAM_0:0:${number}`,
        id64: `765611980${`${number}`.padStart(8, '0')}`,
      };
      this.world.tournaments.refreshLinkedPlatform(player.id);
    });
  }

  expireSignIn({id}: Player): void {
    this.expiredPlayerIds.add(id);
  }

  /** Links a game. Returns a code if the player must first confirm the link in the game. */
  linkGame(
    player: Player,
    id: string,
    operation: Operation,
    fieldValues: Record<string, string> = {},
  ): string | undefined {
    const linkable = LINKABLE_GAMES.find(({game}) => game.id === id);
    if (!linkable || linkable.game === PARENT_GAME)
      throw new HttpError(404, 'game_user_bg8', 'No such game');
    const {fields = [], platforms: [platform] = [], isConfirmedInGame} = linkable;
    requireValidFields(fields, fieldValues);
    const entity = {game: id, platform};
    const applyLink = () => this.applyLink(player, linkable, operation, fieldValues);
    if (!isConfirmedInGame) {
      this.finishOperation(player, operation, entity, applyLink);
      return undefined;
    }
    const code = randomUUID();
    this.pendingConfirmations.set(code, isAllowed => {
      const applyAnswer = isAllowed ? applyLink : () => 'game_user_bg1';
      this.finishOperation(player, operation, entity, applyAnswer);
    });
    return code;
  }

  confirmInGame(code: string, isAllowed: boolean): void {
    this.pendingConfirmations.get(code)?.(isAllowed);
    this.pendingConfirmations.delete(code);
  }

  changeRegion(player: Player, id: string, region: string): GameAccount {
    const account = player.games[id];
    if (!account) throw new HttpError(404, 'game_not_linked', 'You have not linked this game');
    if (!LINKABLE_GAMES.find(({game}) => game.id === id)?.game.regions.includes(region)) {
      throw new HttpError(400, 'invalid_region', 'This game is not played there');
    }
    account.region = region;
    return account;
  }

  /** Links or updates the game account, or returns an error code. */
  private applyLink(
    player: Player,
    {game, platforms: [platform] = []}: LinkableGame,
    operation: Operation,
    fieldValues: Record<string, string>,
  ): string | undefined {
    const account = player.games[game.id];
    if (platform && !player.platforms[platform]) return 'game_user_bg16';
    if (platform && this.expiredPlayerIds.has(player.id)) return 'platform_user_bg5';
    if (fieldValues.game_name === TAKEN_NAME) return 'game_user_bg6';
    if (operation === 'register' && account) return 'game_user_bg7';
    player.games[game.id] = {
      region: game.regions[0] ?? 'EU',
      skill_level: 3,
      zelvan_elo: 1000,
      ...account,
      game_id: fieldValues.game_id ?? account?.game_id ?? player.id,
      game_name: fieldValues.game_name ?? player.nickname,
      tags: platform ? [] : ['manual'],
    };
    return undefined;
  }

  /** Applies a change later and sends its result. `applyChange` may return an error code. */
  private finishOperation(
    player: Player,
    operation: Operation,
    entity: AccountEntity,
    applyChange: () => string | undefined,
  ): void {
    const {world} = this;
    world.setTimer(this.delays.operation, () => {
      const errorCode = applyChange();
      const {game} = entity;
      if (errorCode) {
        const failure = {
          operation,
          entity,
          type: game ? 'game' : 'platform',
          error: {code: errorCode},
        };
        world.emitToPlayer(player.id, 'account_operation_failed', failure);
        return;
      }
      world.emitToPlayer(player.id, 'account_operation_success', {
        operation,
        entity: game ? {game} : entity,
        user: game ? player.games[game] : player.platforms[PLATFORM],
      });
    });
  }
}
