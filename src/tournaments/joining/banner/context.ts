import {createContext, use} from 'react';
import type {TeamRecord} from '#/teams/data/types';
import type {LineUp, Subscription, TeamLineUp} from '#/tournaments/data/subscriptions/types';
import type {TeamBannerMember} from './members';

/**
 * The sheets of a tournament with "easy join" (EJ), in which players join alone and form a team
 * afterwards. Only one sheet is open at a time.
 */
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

/**
 * The state that the team panel and its sheets share. It contains the user's entry in the
 * tournament twice: `subscription` as it is saved, and `temporarySubscription` with the captain's
 * unsaved changes.
 */
export interface TeamBanner {
  championshipId: string;
  /** The number of players that each team needs, or 0 until the tournament has loaded. */
  rosterSize: number;
  /** The user's entry as it is saved on the server, but without players who have left the team. */
  subscription?: Subscription;
  /** The user's entry with the captain's unsaved changes. */
  temporarySubscription?: Subscription;
  haveUnsavedChanges: boolean;
  /**
   * The team with which the user has joined. While the captain is selecting players of another
   * team, this is the other team.
   */
  team?: TeamRecord;
  /** All members of `team`, even if they don't play in this tournament. The captain comes first. */
  allTeamMembers?: TeamBannerMember[];
  /** The players of `temporarySubscription`, without substitutes and coaches. */
  roster?: TeamBannerMember[];
  /** The players of the saved line-up, even while the captain is selecting another team. */
  currentRoster?: TeamBannerMember[];
  /**
   * Whether the tournament allows substitutes or a coach. The captain's changes are then collected
   * and saved together. Otherwise, each change is saved at once.
   */
  subsAndCoachesEnabled: boolean;
  updateTemporarySubscription(changes: LineUp): void;
  resetChanges(): void;
  /** Returns whether the changes were saved. If the server rejects them, a toast shows why. */
  save(changes: TeamLineUp): Promise<boolean>;
  isSaving: boolean;
  /** Opens the player selection for an existing team. Closing the selection deselects the team. */
  selectPremadeTeam(teamId: string): void;
  currentBottomSheet?: EJBottomSheet;
  setCurrentBottomSheet(sheet?: EJBottomSheet): void;
  closeBottomSheet(): void;
  /**
   * The sheet that is on the screen. After `currentBottomSheet` has changed, this is the previous
   * sheet until it has closed.
   */
  sheetOnScreen?: EJBottomSheet;
  setSheetOnScreen(change: (previous?: EJBottomSheet) => EJBottomSheet | undefined): void;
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

/**
 * Call this hook outside of a sheet's content and pass the values down. The content is rendered at
 * the root of the app, where this context isn't available.
 */
export const useTeamBanner = () => use(TeamBannerContext);
