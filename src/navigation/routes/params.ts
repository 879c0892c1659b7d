import type {RouteName, TabRootName} from './routeTable';

/** What the routes are opened with. Routes not named here take what their screens ask for. */
interface KnownParams {
  AcceptInvite: {inviteCode?: string; type?: string};
  Championship: {id: string; tab?: string};
  Hub: {id: string};
  MatchCheckin: {matchId?: string; championshipId?: string};
  Matchroom: {matchId: string; gameId?: string; userId?: string};
  Messages: {
    channelId: string;
    channelType?: string;
    secondaryId?: string | null;
    userId?: string;
  };
  Organizer: {id: string};
  RoutingScreen: {type: string; id: string};
  Team: {id: string};
  User: {id?: string; nickname?: string};
  VerifyEmail: {verifyCode?: string};
}

type Opened = {label?: string; origin?: string};
type AnyParams = Record<string, unknown> | undefined;

export type RouteParams = {
  [Name in RouteName | TabRootName]: Name extends keyof KnownParams
    ? KnownParams[Name] & Opened
    : AnyParams;
};

/** The roots of the container. The modal ones hold a main stack of their own. */
export type RootParams = {
  Update: undefined;
  Intro: undefined;
  App: NestedParams | undefined;
  MatchroomModal: NestedParams | undefined;
  Modal: NestedParams | undefined;
};

type NestedParams = {
  [Name in RouteName]: {screen: Name; params?: RouteParams[Name]};
}[RouteName];

declare global {
  namespace ReactNavigation {
    interface RootParamList extends RootParams, RouteParams {}
  }
}
