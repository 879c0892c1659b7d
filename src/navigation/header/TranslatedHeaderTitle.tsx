import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';

/** The titles of routes that don't say themselves what they show. */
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
 * "New Message" reads "New message": titles are written alike, wherever they come from. In other
 * languages a capital within a title is spelling, as in German, and stays.
 */
export function capitalize(text: string, locale: string): string {
  const rest = text.slice(1);
  return text.charAt(0).toLocaleUpperCase(locale) + (locale === 'en' ? rest.toLowerCase() : rest);
}

/** Grows as far as a second line still fits into a bar. */
export const BarTitle = styled(Heading).attrs({numberOfLines: 2, maxFontSizeMultiplier: 1.15})`
  text-align: center;
`;

export const HeaderTitle = ({size = 6, children}: {size?: 5 | 6; children: ReactNode}) => (
  <BarTitle size={size} style={{alignSelf: 'center'}}>
    {children}
  </BarTitle>
);

interface Props {
  routeName?: string;
  type?: 'default' | 'small';
}

/** The title of a route; an empty one where the route has none. */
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
