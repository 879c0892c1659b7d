import type {RootState} from '#/app/rootReducer';
import {openExternalUrl} from '#/core/externalUrls';
import {getHostname} from '#/core/webSite';
import {sanitizeUrl} from '#/ui/richtext/sanitizeUrl';
import {
  selectFacebookUrl,
  selectSteamId,
  selectTwitchId,
  selectTwitterUrl,
  selectYoutubeUrl,
} from '#/users/data/user/selectors';

export interface ConnectedAccount {
  service: 'steam' | 'twitch' | 'twitter' | 'facebook' | 'youtube';
  url: string;
  /**
   * The host of `url`, for example "example.com". Set only if the link doesn't lead to the website
   * of `service`, because players should see where such a link leads.
   */
  host?: string;
}

const SERVICE_HOSTS = {
  steam: /(^|\.)steamcommunity\.com$/,
  twitch: /(^|\.)twitch\.tv$/,
  twitter: /(^|\.)(twitter|x)\.com$/,
  facebook: /(^|\.)(facebook|fb)\.com$/,
  youtube: /(^|\.)(youtube\.com|youtu\.be)$/,
};

export function selectConnectedAccounts(
  state: RootState,
  user: {userId: string},
): ConnectedAccount[] {
  const createProfileUrl = (urlPrefix: string, id?: string | null) =>
    id && urlPrefix + encodeURIComponent(id);
  const urls = [
    ['steam', createProfileUrl('https://steamcommunity.com/profiles/', selectSteamId(state, user))],
    ['twitch', createProfileUrl('https://www.twitch.tv/', selectTwitchId(state, user))],
    ['twitter', selectTwitterUrl(state, user)],
    ['facebook', selectFacebookUrl(state, user)],
    ['youtube', selectYoutubeUrl(state, user)],
  ] as const;
  return urls.flatMap(([service, url]) => {
    if (!url) return [];
    const host = getHostname(url);
    return {service, url, host: host && SERVICE_HOSTS[service].test(host) ? undefined : host};
  });
}

/** Opens the account's page. Only web URLs are safe, because another player entered the URL. */
export function openAccount({url}: ConnectedAccount): void {
  if (/^https?:/i.test(url) && sanitizeUrl(url)) openExternalUrl(url).catch(() => {});
}
