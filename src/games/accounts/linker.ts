import type {RootState} from '#/app/rootReducer';
import {selectConnectedGames, selectIsPlatformRegistered} from '#/auth/currentUser/games';
import {getOwn} from '#/core/records';
import type {useAppDispatch} from '#/core/store/hooks';
import {clientTimeNow} from '#/core/time/clock';
import {
  getGames,
  missOutcome,
  redirectPlatform,
  refreshPlatform,
  registerGame,
  registerPlatform,
  resetGameRegistration,
  resetPlatformRegistration,
  updateGameProfile,
} from '#/games/data/accounts/requests';
import {
  selectGame,
  selectGameRedirect,
  selectIsTokenExpiredForPlatform,
  selectOutcome,
  selectPlatformRedirectUrl,
} from '#/games/data/accounts/selectors';
import type {GameOperation, OperationError, OperationResult} from '#/games/data/accounts/types';
import {signInPage as systemPage} from './signInPage';
import {readSignInReply} from './signInReply';

/**
 * An outcome that is pushed while the connection is down never comes: the account is asked after each
 * of these waits, and the last one ends the spinner.
 */
const WAITS_MS = [10_000, 15_000, 20_000];

/** Android may report the page as left before it brings the reply, so that is still taken. */
const LATE_REPLY_MS = 60_000;

export interface GameLink extends GameOperation {
  isReconnect?: boolean;
}

/** With neither `next` nor `isFirst` it renews a sign-in that has expired. */
type SignIn = {platform: string; next?: GameLink; isFirst?: boolean};

type Stage =
  | {name: 'idle'}
  | ({
      name: 'askingForPage' | 'onPage' | 'leftPage' | 'sendingReply';
      wasSignedIn: boolean;
      leftAt?: number;
    } & SignIn)
  /** `awaitingOutcome`: it goes on in the game's own app, or another view has begun something. */
  | {name: 'linkingGame' | 'awaitingOutcome'; link: GameLink; wasLinked: boolean};

type SigningIn = Exclude<Stage, {name: 'idle'} | {link: GameLink}>;

export interface LinkListeners {
  onRefused?(error: OperationError): void;
  onLinked?(): void;
  /** The link goes on in the game's own app. */
  onGameAddress?(url: string): void;
}

interface LinkStore {
  getState(): RootState;
  dispatch: ReturnType<typeof useAppDispatch>;
  subscribe(listener: () => void): () => void;
}

/** The slice has one spinner and one page at a time: whoever begins takes them from the last owner. */
const owners = new WeakMap<LinkStore, () => void>();

const isSignedIn = (state: RootState, {platform, next, isFirst}: SignIn): boolean =>
  next || isFirst
    ? selectIsPlatformRegistered(state, platform)
    : !selectIsTokenExpiredForPlatform(state, {platform});

/**
 * One view's linking of an account. The call's answer, the page's end, the reply and the pushed
 * outcome come in any order. Only what is pushed about its own game or platform says how it has
 * ended, and it is heard for as long as the view stands.
 */
export function createLinker(store: LinkStore, signInPage = systemPage, waits = WAITS_MS) {
  const {dispatch} = store;
  let stage: Stage = {name: 'idle'};
  let listeners: LinkListeners = {};
  let heard: OperationResult | undefined;
  let wait: ReturnType<typeof setTimeout> | undefined;
  let stops: (() => void)[] = [];

  function enter(next: Stage): void {
    if (stage.name === 'onPage' && next.name !== 'leftPage') signInPage.close();
    stage = next;
    clearTimeout(wait);
    if (['askingForPage', 'leftPage', 'sendingReply', 'linkingGame'].includes(next.name))
      awaitOutcome(waits);
    if (next.name === 'idle') for (const stop of stops.splice(0)) stop();
  }

  function awaitOutcome([pause, ...later]: readonly number[]): void {
    wait = setTimeout(() => {
      dispatch(missOutcome());
      if (later.length) awaitOutcome(later);
      else endSpinner();
    }, pause);
  }

  const isOwner = () => owners.get(store) === makeWay;

  function endSpinner(): void {
    if (isOwner()) dispatch(resetPlatformRegistration());
  }

  /** For another view. What the service has been asked to do with a game goes on all the same. */
  function makeWay(): void {
    enter('link' in stage ? {...stage, name: 'awaitingOutcome'} : {name: 'idle'});
  }

  function giveUp(): void {
    if (stage.name === 'idle') return;
    enter({name: 'idle'});
    endSpinner();
  }

  function begin(first: Stage, told: LinkListeners): void {
    enter({name: 'idle'});
    if (!isOwner()) owners.get(store)?.();
    owners.set(store, makeWay);
    // What an earlier operation has left in the slice isn't this one's.
    dispatch(resetPlatformRegistration());
    dispatch(resetGameRegistration());
    heard = selectOutcome(store.getState());
    listeners = told;
    enter(first);
    stops = [store.subscribe(follow), signInPage.onIncoming(takeReply)];
  }

  const isLinked = ({game}: GameLink) =>
    Boolean(getOwn(selectConnectedGames(store.getState()), game));

  function linkGame(link: GameLink, told: LinkListeners): void {
    const {isReconnect, ...args} = link;
    const wasLinked = isLinked(link);
    begin({name: 'linkingGame', link, wasLinked}, told);
    dispatch((isReconnect ? updateGameProfile : registerGame)(args));
  }

  function signIn(wanted: SignIn, told: LinkListeners): void {
    const {platform, next, isFirst} = wanted;
    const wasSignedIn = isSignedIn(store.getState(), wanted);
    begin({...wanted, name: 'askingForPage', wasSignedIn}, told);
    dispatch((next || isFirst ? registerPlatform : refreshPlatform)({platform}));
  }

  async function showPage(url: string, wanted: SigningIn): Promise<void> {
    const shown: Stage = {...wanted, name: 'onPage'};
    enter(shown);
    const reply = await signInPage.open(url).catch(() => undefined);
    if (stage === shown && reply) takeReply(reply);
    if (stage === shown) leavePage(wanted);
  }

  function leavePage(wanted: SigningIn): void {
    enter({...wanted, name: 'leftPage', leftAt: clientTimeNow()});
    dispatch(resetPlatformRegistration());
  }

  /** Any page of the web can open the app's address for replies. */
  function isExpected(): boolean {
    if (stage.name !== 'leftPage') return stage.name === 'onPage';
    const age = clientTimeNow() - (stage.leftAt ?? 0);
    return age >= 0 && age < LATE_REPLY_MS;
  }

  function takeReply(url: string): void {
    const reply = isExpected() ? readSignInReply(url) : undefined;
    if (!reply || !('platform' in stage)) return;
    if (reply.token_type === 'steam') {
      if (stage.platform !== 'steam') return;
      enter({...stage, name: 'sendingReply'});
      dispatch(redirectPlatform({...reply, platform: 'steam'}));
    } else if (stage.name === 'onPage') {
      signInPage.close();
      leavePage(stage);
    }
  }

  /** A refusal that doesn't say what it is about is that of the latest operation. */
  function isOwn({entity, refusal}: OperationResult, now: Exclude<Stage, {name: 'idle'}>): boolean {
    const isUnnamed = Boolean(refusal) && isOwner();
    if ('link' in now) {
      if (entity?.game) return entity.game === now.link.game;
      return isUnnamed && (!entity?.platform || isLinkedThrough(entity.platform, now.link));
    }
    if (entity?.game) return false;
    return entity?.platform ? entity.platform === now.platform : isUnnamed;
  }

  function isLinkedThrough(platform: string, {game, params}: GameLink): boolean {
    const {platforms} = selectGame(store.getState(), {gameId: game}) ?? {};
    return params?.platform === platform || Boolean(platforms?.includes(platform));
  }

  function follow(): void {
    if (stage.name === 'idle') return;
    const state = store.getState();
    const latest = selectOutcome(state);
    const outcome = latest && latest !== heard && isOwn(latest, stage) ? latest : undefined;
    heard = latest;
    if (outcome?.refusal) {
      enter({name: 'idle'});
      listeners.onRefused?.(outcome.refusal);
    } else if ('link' in stage) {
      followGame(state, stage, Boolean(outcome));
    } else {
      followSignIn(state, stage, Boolean(outcome));
    }
  }

  function followSignIn(state: RootState, now: SigningIn, hasSucceeded: boolean): void {
    const url = selectPlatformRedirectUrl(state);
    if (hasSucceeded || (!now.wasSignedIn && isSignedIn(state, now))) {
      if (now.next) linkGame(now.next, listeners);
      else giveUp();
    } else if (now.name === 'askingForPage' && url) showPage(url, now);
  }

  function followGame(
    state: RootState,
    now: Extract<Stage, {link: GameLink}>,
    hasSucceeded: boolean,
  ): void {
    const {name, link} = now;
    const url = selectGameRedirect(state);
    if (hasSucceeded || (!now.wasLinked && isLinked(link))) {
      giveUp();
      // Only a push marks the game's record as linked.
      if (!hasSucceeded) void dispatch(getGames({params: {filter: link.game}}, {forceNew: true}));
      listeners.onLinked?.();
    } else if (name === 'linkingGame' && url && listeners.onGameAddress) {
      enter({...now, name: 'awaitingOutcome'});
      dispatch(resetGameRegistration());
      listeners.onGameAddress(url);
    }
  }

  return {linkGame, signIn, giveUp};
}
