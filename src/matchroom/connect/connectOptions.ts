import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectAccount} from '#/auth/currentUser/account';
import {selectCurrentUserGameTags} from '#/auth/currentUser/games';
import {selectGameMatchroomConfig} from '#/games/data/config/selectors';
import type {GameDeepLink, GameMatchroom} from '#/games/data/config/types';
import {
  type MatchSelectorArgs,
  selectMatch,
  selectMatchGame,
} from '#/matchmaking/data/match/selectors';
import type {ClientCustom, Match} from '#/matchmaking/data/match/types';
import {fillTemplate} from './fillTemplate';

/** All ways to connect to a match. On phones, the app shows buttons only for the links. */
export interface ConnectOptions {
  consoleCommand?: string;
  deepLink?: string;
  spectateDeepLink?: string;
  deepLinks?: GameDeepLink[];
  tournamentCode?: string;
  lobbyCreator?: string;
  lobbyName?: string;
  lobbyPassword?: string;
  steamConnectLabel?: string;
}

interface ConnectSources {
  match: Pick<Match, 'clientCustom'>;
  gameConfigFrontendMatchroom?: GameMatchroom;
  currentUserGameTags?: readonly string[] | null;
  currentSession?: object;
}

/**
 * Whether a player with these tags can use the link. The player must have one of the required tags,
 * if there are any, and none of the denied tags.
 */
function matchesTagFilters({filters}: GameDeepLink, tags: readonly string[]): boolean {
  const requiredTags = Object.values(filters?.gameTags ?? []);
  const deniedTags = Object.values(filters?.deniedGameTags ?? []);
  const hasTag = (tag: string) => tags.includes(tag);
  return (requiredTags.length === 0 || requiredTags.some(hasTag)) && !deniedTags.some(hasTag);
}

function getSteamLinks(config: GameMatchroom, {server, deep_link}: ClientCustom): ConnectOptions {
  const {steamConnectLink: link, steamConnectLinkSpectator: spectatorLink} = config;
  if (typeof link === 'string' && server?.ip && server.port) {
    return {
      deepLink: `${link}${server.ip}:${server.port}`,
      spectateDeepLink: `${spectatorLink || link}${server.ip}:${Number(server.port) + 1}`,
    };
  }
  if (typeof link === 'string' && config.simpleSteamConnect) return {deepLink: link};
  return config.deepLink?.steam && deep_link ? {deepLink: deep_link} : {};
}

/**
 * Returns how players can connect to a match, depending on the game's configuration. Placeholders
 * in the game's links are replaced with data about the match and the player.
 */
export function extractConnectOptions({
  match,
  gameConfigFrontendMatchroom: config,
  currentUserGameTags,
  currentSession,
}: ConnectSources): ConnectOptions {
  if (!config) return {};
  const clientCustom = match.clientCustom ?? {};
  const {ip, port} = clientCustom.server ?? {};
  const templateData = {...clientCustom, user: currentSession};
  return {
    ...(config.serverConnectData && ip && port ? {consoleCommand: `connect ${ip}:${port}`} : {}),
    ...getSteamLinks(config, clientCustom),
    deepLinks: (config.deepLinks ?? [])
      .filter(link => matchesTagFilters(link, currentUserGameTags ?? []))
      .map(link => ({...link, url: fillTemplate(link.url ?? '', templateData)})),
    // `pvpnet` marks games that players join with a tournament code.
    ...(config.pvpnet && clientCustom.tournament_code
      ? {tournamentCode: clientCustom.tournament_code}
      : {}),
    lobbyCreator: clientCustom.lobbyCreator?.nickname,
    lobbyName: clientCustom.name || clientCustom.lobbyName || clientCustom.CHALLENGE_NAME,
    lobbyPassword: clientCustom.lobbyPassword,
    steamConnectLabel: config.steamConnectLabel,
  };
}

const getGameArgs = (state: RootState, args: MatchSelectorArgs) => ({
  gameId: selectMatchGame(state, args) ?? '',
});

/** Whether the link is meant for phones. Some links are only for other clients. */
const isMobileLink = ({filters}: GameDeepLink) =>
  !filters?.zelvanClient?.length || filters.zelvanClient.includes('mobile');

export const selectMobileMatchConnectOptions = createSelector(
  [
    selectMatch,
    (state: RootState, args: MatchSelectorArgs) =>
      selectGameMatchroomConfig(state, getGameArgs(state, args)),
    (state: RootState, args: MatchSelectorArgs) =>
      selectCurrentUserGameTags(state, getGameArgs(state, args)),
    selectAccount,
  ],
  (
    match,
    gameConfigFrontendMatchroom,
    currentUserGameTags,
    currentSession,
  ): ConnectOptions | undefined => {
    if (!match || !gameConfigFrontendMatchroom || !currentSession) return undefined;
    const options = extractConnectOptions({
      match,
      gameConfigFrontendMatchroom,
      currentUserGameTags,
      currentSession,
    });
    return {...options, deepLinks: options.deepLinks?.filter(isMobileLink)};
  },
);
