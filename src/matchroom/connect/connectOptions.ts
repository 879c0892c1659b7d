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

/** The ways onto a match's server. A phone has buttons for the links alone. */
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

interface Sources {
  match: Pick<Match, 'clientCustom'>;
  gameConfigFrontendMatchroom?: GameMatchroom;
  currentUserGameTags?: readonly string[] | null;
  currentSession?: object;
}

/** A link is for those who have one of its tags, if it names any, and none that it denies. */
function fitsTags({filters}: GameDeepLink, tags: readonly string[]): boolean {
  const wanted = Object.values(filters?.gameTags ?? []);
  const denied = Object.values(filters?.deniedGameTags ?? []);
  const has = (tag: string) => tags.includes(tag);
  return (wanted.length === 0 || wanted.some(has)) && !denied.some(has);
}

function steamLinks(config: GameMatchroom, {server, deep_link}: ClientCustom): ConnectOptions {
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

export function extractConnectOptions({
  match,
  gameConfigFrontendMatchroom: config,
  currentUserGameTags,
  currentSession,
}: Sources): ConnectOptions {
  if (!config) return {};
  const details = match.clientCustom ?? {};
  const {ip, port} = details.server ?? {};
  const data = {...details, user: currentSession};
  return {
    ...(config.serverConnectData && ip && port ? {consoleCommand: `connect ${ip}:${port}`} : {}),
    ...steamLinks(config, details),
    deepLinks: (config.deepLinks ?? [])
      .filter(link => fitsTags(link, currentUserGameTags ?? []))
      .map(link => ({...link, url: fillTemplate(link.url ?? '', data)})),
    ...(config.pvpnet && details.tournament_code ? {tournamentCode: details.tournament_code} : {}),
    lobbyCreator: details.lobbyCreator?.nickname,
    lobbyName: details.name || details.lobbyName || details.CHALLENGE_NAME,
    lobbyPassword: details.lobbyPassword,
    steamConnectLabel: config.steamConnectLabel,
  };
}

const gameOf = (state: RootState, args: MatchSelectorArgs) => ({
  gameId: selectMatchGame(state, args) ?? '',
});

const isForPhones = ({filters}: GameDeepLink) =>
  !filters?.zelvanClient?.length || filters.zelvanClient.includes('mobile');

export const selectMobileMatchConnectOptions = createSelector(
  [
    selectMatch,
    (state: RootState, args: MatchSelectorArgs) =>
      selectGameMatchroomConfig(state, gameOf(state, args)),
    (state: RootState, args: MatchSelectorArgs) =>
      selectCurrentUserGameTags(state, gameOf(state, args)),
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
    return {...options, deepLinks: options.deepLinks?.filter(isForPhones)};
  },
);
