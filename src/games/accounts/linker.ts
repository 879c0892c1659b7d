import type {RootState} from '#/app/rootReducer';
import {selectHasGameRegistered, selectIsPlatformRegistered} from '#/auth/currentUser/games';
import {RequestStatus} from '#/core/requests/types';
import type {useAppDispatch} from '#/core/store/hooks';
import {
  redirectPlatform,
  refreshPlatform,
  registerGame,
  registerPlatform,
  resetGameRegistration,
  resetPlatformRegistration,
  updateGameProfile,
} from '#/games/data/accounts/requests';
import {
  selectError,
  selectGameRedirect,
  selectIsRegistering,
  selectIsTokenExpiredForPlatform,
  selectPlatformRedirectUrl,
  selectRequests,
} from '#/games/data/accounts/selectors';
import type {GameOperation, OperationError} from '#/games/data/accounts/types';
import {signInPage as systemPage} from './signInPage';
import {readSignInReply} from './signInReply';

/** An outcome that was pushed while the connection was down never comes. */
const OUTCOME_LIMIT_MS = 45_000;

export interface GameLink extends GameOperation {
  isReconnect?: boolean;
}

/** With neither `next` nor `isFirst` it renews a sign-in that has expired. */
type SignIn = {platform: string; next?: GameLink; isFirst?: boolean};

type Stage =
  | {name: 'idle'}
  | ({name: 'askingForPage' | 'onPage' | 'leftPage' | 'sendingReply'} & SignIn)
  | {name: 'linkingGame'; link: GameLink; requestId: string};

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

/** The slice follows one operation at a time: whoever begins one takes it from the last owner. */
const owners = new WeakMap<LinkStore, () => void>();

/**
 * One view's linking of an account. The call's answer, the page's end, the reply and the pushed
 * outcome come in any order; a view that has begun nothing opens, reports and resets nothing.
 */
export function createLinker(store: LinkStore, signInPage = systemPage) {
  const {dispatch} = store;
  let stage: Stage = {name: 'idle'};
  let listeners: LinkListeners = {};
  let hasBegun = false;
  let limit: ReturnType<typeof setTimeout> | undefined;
  let stops: (() => void)[] = [];

  function enter(next: Stage): void {
    if (stage.name === 'onPage' && next.name !== 'leftPage') signInPage.close();
    stage = next;
    hasBegun = false;
    clearTimeout(limit);
    if (['askingForPage', 'sendingReply', 'linkingGame'].includes(next.name))
      limit = setTimeout(giveUp, OUTCOME_LIMIT_MS);
    if (next.name === 'idle') for (const stop of stops.splice(0)) stop();
  }

  function giveUp(): void {
    if (stage.name === 'idle') return;
    enter({name: 'idle'});
    dispatch(resetPlatformRegistration());
  }

  function begin(first: Stage, told: LinkListeners): void {
    owners.get(store)?.();
    owners.set(store, giveUp);
    // What an earlier operation has left in the slice isn't this one's.
    dispatch(resetPlatformRegistration());
    dispatch(resetGameRegistration());
    listeners = told;
    enter(first);
    stops = [store.subscribe(follow), signInPage.onIncoming(takeReply)];
  }

  function linkGame(link: GameLink, told: LinkListeners): void {
    const {isReconnect, ...args} = link;
    const command = isReconnect ? updateGameProfile : registerGame;
    const {requestId} = command.getRequestIdAndPagination(args);
    begin({name: 'linkingGame', link, requestId}, told);
    dispatch(command(args));
  }

  function signIn({platform, next, isFirst}: SignIn, told: LinkListeners): void {
    begin({name: 'askingForPage', platform, next, isFirst}, told);
    dispatch((next || isFirst ? registerPlatform : refreshPlatform)({platform}));
  }

  async function showPage(url: string, wanted: SignIn): Promise<void> {
    const shown: Stage = {...wanted, name: 'onPage'};
    enter(shown);
    const reply = await signInPage.open(url).catch(() => undefined);
    if (stage === shown && reply) takeReply(reply);
    if (stage === shown) leavePage(wanted);
  }

  /** Android may report the page as left before it brings the reply, so that is still taken. */
  function leavePage(wanted: SignIn): void {
    enter({...wanted, name: 'leftPage'});
    dispatch(resetPlatformRegistration());
  }

  function takeReply(url: string): void {
    if (stage.name !== 'onPage' && stage.name !== 'leftPage') return;
    const reply = readSignInReply(url);
    if (!reply) return;
    if (reply.token_type === 'steam') {
      enter({...stage, name: 'sendingReply'});
      dispatch(redirectPlatform({...reply, platform: 'steam'}));
    } else {
      signInPage.close();
      leavePage(stage);
    }
  }

  function follow(): void {
    if (stage.name === 'idle') return;
    const state = store.getState();
    const error = selectError(state);
    const hasEnded = hasBegun && !selectIsRegistering(state);
    hasBegun = selectIsRegistering(state);
    if (error) {
      enter({name: 'idle'});
      listeners.onRefused?.(error);
    } else if (stage.name === 'linkingGame') {
      followGame(state, stage, hasEnded);
    } else {
      followSignIn(state, stage, hasEnded);
    }
  }

  function followSignIn(state: RootState, now: Stage & SignIn, hasEnded: boolean): void {
    const {platform, next, isFirst} = now;
    const url = selectPlatformRedirectUrl(state);
    const isSignedIn =
      next || isFirst
        ? selectIsPlatformRegistered(state, platform)
        : !selectIsTokenExpiredForPlatform(state, {platform});
    if (isSignedIn && next) linkGame(next, listeners);
    else if (isSignedIn || hasEnded) giveUp();
    else if (now.name === 'askingForPage' && url) showPage(url, now);
  }

  function followGame(
    state: RootState,
    {link, requestId}: Stage & {name: 'linkingGame'},
    hasEnded: boolean,
  ): void {
    const url = selectGameRedirect(state);
    if (url && listeners.onGameAddress) {
      giveUp();
      dispatch(resetGameRegistration());
      listeners.onGameAddress(url);
    } else if (hasEnded) {
      giveUp();
      const hasFailed = selectRequests(state)[requestId]?.status === RequestStatus.Failed;
      if (!hasFailed && selectHasGameRegistered(state, link.game)) listeners.onLinked?.();
    }
  }

  return {linkGame, signIn, giveUp};
}
