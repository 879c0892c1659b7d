/*
 * Builds the menu's links from two sources: tuples that name a screen of the app, and build
 * settings that hold the address of an external page. Both become MenuItem objects with a
 * translated title and an action without arguments, so the menu can treat them alike.
 */
import {CommonActions, useNavigation} from '@react-navigation/native';
import {getSetting} from '#/core/config/settings';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import {useChosenLanguage} from '#/l10n/useLocales';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import type {RouteWithoutParams} from '#/navigation/routes/params';

export interface MenuItem {
  title: string;
  subTitle?: string;
  navigationAction: () => void;
}

/**
 * The route type matters because makeScreenItems opens each screen with empty params.
 */
type ScreenLink = readonly [title: MessageKey, screen: RouteWithoutParams, subTitle?: string];

const PLAY_LINKS: readonly ScreenLink[] = [
  ['hubs', 'Hubs'],
  ['matches', 'Matches'],
  ['tournaments', 'MyTournaments'],
  ['teams', 'Teams'],
  ['missions', 'Missions'],
];

/** Returns the menu's links by section. Omits external pages if the build has no URL for them. */
export function useMenuNavigationItems() {
  const navigation = useNavigation();
  const translate = useTranslateSafeMessage();
  // Shown below the language link. If no language is found, it's undefined and that row has no
  // subtitle.
  const languageLabel = useChosenLanguage()?.label;

  const makeScreenItems = (links: readonly ScreenLink[]): MenuItem[] =>
    links.map(([title, screen, subTitle]) => ({
      title: translate({id: title}),
      subTitle,
      navigationAction: () => navigation.dispatch(CommonActions.navigate(screen, {})),
    }));
  // Returns a list of one item or none, so the result can be spread into a section. The check
  // looks at the site before the path is added, because a path such as '/hc/en-us/requests/new'
  // would otherwise pass for a URL.
  const makePageItems = (title: MessageKey, site: string, path = ''): MenuItem[] =>
    site
      ? [
          {
            title: translate({id: title}),
            navigationAction: () => void deeplinkOrOpenUrl(site + path),
          },
        ]
      : [];

  return {
    playItems: makeScreenItems(PLAY_LINKS),
    settingsItems: makeScreenItems([
      ['account', 'Account'],
      ['language', 'SettingsLanguage', languageLabel],
      ['notifications', 'SettingsNotifications'],
      ['blockedProfiles', 'BlockedProfiles'],
      ['contentPreferences', 'SettingsContentPreferences'],
    ]),
    otherItems: [
      ...makePageItems('support', getSetting('__HELP_CENTRE_URL__'), '/hc/en-us/requests/new'),
      ...makePageItems('feedback', getSetting('__SURVEY_URL__')),
      ...makeScreenItems([['about', 'SettingsAbout']]),
    ],
  };
}
