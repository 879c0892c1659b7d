import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import Heading from '#/ui/text/Heading';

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
  SettingsName: 'name',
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

/** "New Message" reads "New message": titles are written alike, wherever they come from. */
export const capitalize = (text: string): string =>
  text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();

interface Props {
  routeName?: string;
  type?: 'default' | 'small';
}

/** The title of a route; an empty one where the route has none. */
export function TranslatedHeaderTitle({routeName = '', type = 'default'}: Props) {
  const translate = useTranslateSafeMessage();
  const key = Object.hasOwn(TITLES, routeName) ? TITLES[routeName] : undefined;
  return (
    <Heading size={type === 'default' ? 5 : 6} numberOfLines={1}>
      {key && capitalize(translate({id: key}))}
    </Heading>
  );
}
