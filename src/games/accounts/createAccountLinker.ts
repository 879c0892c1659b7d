import type {RootState} from '#/app/rootReducer';
import {selectConnectedGames, selectIsPlatformRegistered} from '#/auth/currentUser/games';
import {getOwn} from '#/core/records';
import type {useAppDispatch} from '#/core/store/hooks';
import {clientTimeNow} from '#/core/time/clock';
import {
  getGames,
  redirectPlatform,
  refreshPlatform,
  registerGame,
  registerPlatform,
  resetGameRegistration,
  resetPlatformRegistration,
  resultMissed,
  updateGameProfile,
} from '#/games/data/accounts/requests';
import {
  selectGame,
  selectGameRedirect,
  selectIsTokenExpiredForPlatform,
  selectLatestResult,
  selectPlatformRedirectUrl,
} from '#/games/data/accounts/selectors';
import type {GameOperation, OperationError, OperationResult} from '#/games/data/accounts/types';
import {parseSignInReply} from './parseSignInReply';
import {signInPage as systemPage} from './signInPage';

/**
 * An outcome that is pushed while the connection is down never comes: the account is asked after each
 * of these waits, and the last one ends the spinner.
 */
const CHECK_DELAYS_MS = [10_000, 15_000, 20_000];

/** Android may report the page as left before it brings the reply, so that is still taken. */
const MAX_REPLY_AGE_MS = 60_000;

export interface GameLink extends GameOperation {
  isReconnect?: boolean;
}

/** With neither `nextLink` nor `isFirstSignIn` it renews a sign-in that has expired. */
type PlatformSignIn = {platform: string; nextLink?: GameLink; isFirstSignIn?: boolean};

type LinkStage =
  | {name: 'idle'}
  | ({
      name: 'requestingPage' | 'onPage' | 'leftPage' | 'sendingReply';
      wasSignedIn: boolean;
      leftAt?: number;
    } & PlatformSignIn)
  /** `awaitingResult`: it goes on in the game's own app, or another view has begun something. */
  | {name: 'linkingGame' | 'awaitingResult'; link: GameLink; wasLinked: boolean};

type SignInStage = Exclude<LinkStage, {name: 'idle'} | {link: GameLink}>;

export interface LinkListeners {
  onError?(error: OperationError): void;
  onLinked?(): void;
  /** The link goes on in the game's own app. */
  onGameUrl?(url: string): void;
}

interface LinkStore {
  getState(): RootState;
  dispatch: ReturnType<typeof useAppDispatch>;
  subscribe(listener: () => void): () => void;
}

/** The slice has one spinner and one page at a time: whoever begins takes them from the last owner. */
const owners = new WeakMap<LinkStore, () => void>();

const isSignedIn = (
  state: RootState,
  {platform, nextLink, isFirstSignIn}: PlatformSignIn,
): boolean =>
  nextLink || isFirstSignIn
    ? selectIsPlatformRegistered(state, platform)
    : !selectIsTokenExpiredForPlatform(state, {platform});

/**
 * One view's linking of an account. The call's answer, the page's end, the reply and the pushed
 * outcome come in any order. Only what is pushed about its own game or platform says how it has
 * ended, and it is heard for as long as the view stands.
 */
export function createAccountLinker(
  store: LinkStore,
  signInPage = systemPage,
  checkDelays = CHECK_DELAYS_MS,
) {
  const {dispatch} = store;
  let stage: LinkStage = {name: 'idle'};
  let listeners: LinkListeners = {};
  let lastHandledResult: OperationResult | undefined;
  let checkTimer: ReturnType<typeof setTimeout> | undefined;
  let unsubscribers: (() => void)[] = [];

  function setStage(nextStage: LinkStage): void {
    if (stage.name === 'onPage' && nextStage.name !== 'leftPage') signInPage.close();
    stage = nextStage;
    clearTimeout(checkTimer);
    if (['requestingPage', 'leftPage', 'sendingReply', 'linkingGame'].includes(nextStage.name))
      scheduleResultChecks(checkDelays);
    if (nextStage.name === 'idle') for (const stop of unsubscribers.splice(0)) stop();
  }

  function scheduleResultChecks([delay, ...nextDelays]: readonly number[]): void {
    checkTimer = setTimeout(() => {
      dispatch(resultMissed());
      if (nextDelays.length) scheduleResultChecks(nextDelays);
      else stopSpinner();
    }, delay);
  }

  const isOwner = () => owners.get(store) === yieldOwnership;

  function stopSpinner(): void {
    if (isOwner()) dispatch(resetPlatformRegistration());
  }

  /** For another view. What the service has been asked to do with a game goes on all the same. */
  function yieldOwnership(): void {
    setStage('link' in stage ? {...stage, name: 'awaitingResult'} : {name: 'idle'});
  }

  function cancel(): void {
    if (stage.name === 'idle') return;
    setStage({name: 'idle'});
    stopSpinner();
  }

  function start(firstStage: LinkStage, newListeners: LinkListeners): void {
    setStage({name: 'idle'});
    if (!isOwner()) owners.get(store)?.();
    owners.set(store, yieldOwnership);
    // What an earlier operation has left in the slice isn't this one's.
    dispatch(resetPlatformRegistration());
    dispatch(resetGameRegistration());
    lastHandledResult = selectLatestResult(store.getState());
    listeners = newListeners;
    setStage(firstStage);
    unsubscribers = [store.subscribe(handleStoreChange), signInPage.onUrl(handleReply)];
  }

  const isLinked = ({game}: GameLink) =>
    Boolean(getOwn(selectConnectedGames(store.getState()), game));

  function linkGame(link: GameLink, newListeners: LinkListeners): void {
    const {isReconnect, ...args} = link;
    const wasLinked = isLinked(link);
    start({name: 'linkingGame', link, wasLinked}, newListeners);
    dispatch((isReconnect ? updateGameProfile : registerGame)(args));
  }

  function signIn(platformSignIn: PlatformSignIn, newListeners: LinkListeners): void {
    const {platform, nextLink, isFirstSignIn} = platformSignIn;
    const wasSignedIn = isSignedIn(store.getState(), platformSignIn);
    start({...platformSignIn, name: 'requestingPage', wasSignedIn}, newListeners);
    dispatch((nextLink || isFirstSignIn ? registerPlatform : refreshPlatform)({platform}));
  }

  async function showPage(url: string, platformSignIn: SignInStage): Promise<void> {
    const pageStage: LinkStage = {...platformSignIn, name: 'onPage'};
    setStage(pageStage);
    const reply = await signInPage.open(url).catch(() => undefined);
    if (stage === pageStage && reply) handleReply(reply);
    if (stage === pageStage) leavePage(platformSignIn);
  }

  function leavePage(platformSignIn: SignInStage): void {
    setStage({...platformSignIn, name: 'leftPage', leftAt: clientTimeNow()});
    dispatch(resetPlatformRegistration());
  }

  /** Any page of the web can open the app's address for replies. */
  function isReplyExpected(): boolean {
    if (stage.name !== 'leftPage') return stage.name === 'onPage';
    const age = clientTimeNow() - (stage.leftAt ?? 0);
    return age >= 0 && age < MAX_REPLY_AGE_MS;
  }

  function handleReply(url: string): void {
    const reply = isReplyExpected() ? parseSignInReply(url) : undefined;
    if (!reply || !('platform' in stage)) return;
    if (reply.token_type === 'steam') {
      if (stage.platform !== 'steam') return;
      setStage({...stage, name: 'sendingReply'});
      dispatch(redirectPlatform({...reply, platform: 'steam'}));
    } else if (stage.name === 'onPage') {
      signInPage.close();
      leavePage(stage);
    }
  }

  /** A refusal that doesn't say what it is about is that of the latest operation. */
  function isOwnResult(
    {entity, error}: OperationResult,
    currentStage: Exclude<LinkStage, {name: 'idle'}>,
  ): boolean {
    const isUnspecificError = Boolean(error) && isOwner();
    if ('link' in currentStage) {
      if (entity?.game) return entity.game === currentStage.link.game;
      return (
        isUnspecificError &&
        (!entity?.platform || isPlatformOfGame(entity.platform, currentStage.link))
      );
    }
    if (entity?.game) return false;
    return entity?.platform ? entity.platform === currentStage.platform : isUnspecificError;
  }

  function isPlatformOfGame(platform: string, {game, params}: GameLink): boolean {
    const {platforms} = selectGame(store.getState(), {gameId: game}) ?? {};
    return params?.platform === platform || Boolean(platforms?.includes(platform));
  }

  function handleStoreChange(): void {
    if (stage.name === 'idle') return;
    const state = store.getState();
    const latestResult = selectLatestResult(state);
    const newResult =
      latestResult && latestResult !== lastHandledResult && isOwnResult(latestResult, stage)
        ? latestResult
        : undefined;
    lastHandledResult = latestResult;
    if (newResult?.error) {
      setStage({name: 'idle'});
      listeners.onError?.(newResult.error);
    } else if ('link' in stage) {
      updateGameLink(state, stage, Boolean(newResult));
    } else {
      updateSignIn(state, stage, Boolean(newResult));
    }
  }

  function updateSignIn(state: RootState, currentStage: SignInStage, hasSucceeded: boolean): void {
    const url = selectPlatformRedirectUrl(state);
    if (hasSucceeded || (!currentStage.wasSignedIn && isSignedIn(state, currentStage))) {
      if (currentStage.nextLink) linkGame(currentStage.nextLink, listeners);
      else cancel();
    } else if (currentStage.name === 'requestingPage' && url) showPage(url, currentStage);
  }

  function updateGameLink(
    state: RootState,
    currentStage: Extract<LinkStage, {link: GameLink}>,
    hasSucceeded: boolean,
  ): void {
    const {name, link} = currentStage;
    const url = selectGameRedirect(state);
    if (hasSucceeded || (!currentStage.wasLinked && isLinked(link))) {
      cancel();
      // Only a push marks the game's record as linked.
      if (!hasSucceeded) void dispatch(getGames({params: {filter: link.game}}, {forceNew: true}));
      listeners.onLinked?.();
    } else if (name === 'linkingGame' && url && listeners.onGameUrl) {
      setStage({...currentStage, name: 'awaitingResult'});
      dispatch(resetGameRegistration());
      listeners.onGameUrl(url);
    }
  }

  return {linkGame, signIn, cancel};
}
