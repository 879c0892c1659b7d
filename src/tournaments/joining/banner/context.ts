import {createContext, use} from 'react';
import type {TeamRecord} from '#/teams/data/types';
import type {LineUp, Subscription, TeamLineUp} from '#/tournaments/data/subscriptions/types';
import type {TeamBannerMember} from './members';

export type EJBottomSheet =
  | 'onboarding'
  | 'inviteSheet'
  | 'selectTeam'
  | 'viewTeam'
  | 'manageTeam'
  | 'selectPlayers'
  | 'selectSubs'
  | 'selectCoaches'
  | 'saveTeam'
  | 'preRegistrationCheckin'
  | 'moreSheet'
  | 'leave';

/** The game whose players are led through the steps after joining, and bring whole teams only. */
export const GUIDED_GAME = 'pubgmobile';

export interface TeamBanner {
  championshipId: string;
  /** The number of players in a team; 0 while it isn't known. */
  rosterSize: number;
  /** As the service has it, without who has left the premade team. */
  subscription?: Subscription;
  /** With what the captain has changed and not yet saved. */
  temporarySubscription?: Subscription;
  haveUnsavedChanges: boolean;
  /** The premade team that the captain is about to bring, else that of the subscription. */
  team?: TeamRecord;
  /** Of that team, the captain first. */
  allTeamMembers?: TeamBannerMember[];
  /** The players of the working copy. */
  roster?: TeamBannerMember[];
  /** The players as the service has them. */
  currentRoster?: TeamBannerMember[];
  /** Changes are then collected in the working copy and saved together, else each at once. */
  subsAndCoachesEnabled: boolean;
  updateTemporarySubscription(changes: LineUp): void;
  resetChanges(): void;
  /** Gives whether the service has taken it. A refusal has been told by then. */
  save(changes: TeamLineUp): Promise<boolean>;
  isSaving: boolean;
  /** Opens the choice of its players. The team is forgotten when that closes. */
  selectPremadeTeam(teamId: string): void;
  currentBottomSheet?: EJBottomSheet;
  setCurrentBottomSheet(sheet?: EJBottomSheet): void;
  closeBottomSheet(): void;
  /** The sheet that is on the screen, also while it leaves. */
  sheetOnScreen?: EJBottomSheet;
  setSheetOnScreen(change: (now?: EJBottomSheet) => EJBottomSheet | undefined): void;
}

const doNothing = () => {};

export const TeamBannerContext = createContext<TeamBanner>({
  championshipId: '',
  rosterSize: 0,
  haveUnsavedChanges: false,
  subsAndCoachesEnabled: false,
  updateTemporarySubscription: doNothing,
  resetChanges: doNothing,
  save: async () => false,
  isSaving: false,
  selectPremadeTeam: doNothing,
  setCurrentBottomSheet: doNothing,
  closeBottomSheet: doNothing,
  setSheetOnScreen: doNothing,
});

/** A sheet's content is drawn at the root, where this doesn't reach: its owner hands it down. */
export const useTeamBanner = () => use(TeamBannerContext);
