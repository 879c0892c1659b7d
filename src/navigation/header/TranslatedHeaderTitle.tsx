import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';

/** The titles of routes that don't set their own title. */
const TITLES: Readonly<Record<string, MessageKey>> = {
  Account: 'accountInformation',
  BlockedProfiles: 'blockedProfiles',
  ChatMemberList: 'memberList',
  Chats: 'chats',
  ConnectedAccounts: 'connectedAccounts',
  CreatePost: 'createPost',
  CreateTeam: 'createTeam',
  EditTeam: 'editTeam',
  FriendRequests: 'friendRequests',
  Friends: 'friends',
  GameLibrary: 'games',
  Games: 'games',
  Home: 'home',
  Hubs: 'hubs',
  InviteToTeam: 'selectATeam',
  JoinScreeningStep: 'joinScreening',
  JoinScreeningSteps: 'joinScreening',
  JoinSoloQueue: 'solo',
  Login: 'login',
  ManualRegistration: 'register',
  Matches: 'matches',
  Matchroom: 'matchroom',
  Menu: 'menu',
  Missions: 'missions',
  MyTournaments: 'myTournaments',
  NestedRegistration: 'register',
  NewChat: 'newMessages',
  Notifications: 'notifications',
  Post: 'post',
  SelectTeam: 'selectATeam',
  SetResults: 'setResult',
  Settings: 'settings',
  SettingsAbout: 'about',
  SettingsAddress: 'address',
  SettingsBirthday: 'birthday',
  SettingsContentPreferences: 'contentPreferences',
  SettingsCountry: 'country',
  SettingsEmail: 'email',
  SettingsGender: 'gender',
  SettingsLanguage: 'language',
  SettingsName: 'personName',
  SettingsNickname: 'nickname',
  SettingsNotifications: 'notifications',
  SettingsSound: 'matchFound',
  SettingsTimezone: 'timezone',
  SignUp: 'signUp',
  TeamManage: 'manageTeam',
  Teams: 'teams',
  TournamentsFilter: 'sortAndFilter',
  TwoFactor: 'login',
  UpcomingTournaments: 'upcomingTournaments',
  WhoToFollow: 'whoToFollow',
};

/**
 * Converts English titles to sentence case, so that "New Message" becomes "New message". Other
 * languages keep their capitals, because they can be part of the spelling, as in German.
 */
export function capitalize(text: string, locale: string): string {
  const rest = text.slice(1);
  return text.charAt(0).toLocaleUpperCase(locale) + (locale === 'en' ? rest.toLowerCase() : rest);
}

/** Limits the font size, so that two lines always fit into a header bar. */
export const BarTitle = styled(Heading).attrs({numberOfLines: 2, maxFontSizeMultiplier: 1.15})`
  text-align: center;
`;

export const HeaderTitle = ({size = 6, children}: {size?: 5 | 6; children: ReactNode}) => (
  <BarTitle isScreenTitle size={size} style={{alignSelf: 'center'}}>
    {children}
  </BarTitle>
);

interface Props {
  routeName?: string;
  type?: 'default' | 'small';
}

/** Shows the title of a route, or nothing if the route has no title. */
export function TranslatedHeaderTitle({routeName = '', type = 'default'}: Props) {
  const translate = useTranslateSafeMessage();
  const {locale} = useIntl();
  const key = Object.hasOwn(TITLES, routeName) ? TITLES[routeName] : undefined;
  return (
    <HeaderTitle size={type === 'default' ? 5 : 6}>
      {key && capitalize(translate({id: key}), locale)}
    </HeaderTitle>
  );
}
