import {createAction} from '@reduxjs/toolkit';
import isEqual from 'fast-deep-equal';
import type {RootState} from '#/app/rootReducer';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {createReducer} from '#/core/store/createReducer';
import {RESTORED} from '#/core/store/persistence';
import {UNAUTH} from '#/core/store/session';
import type {UnsentPost} from '#/feed/data/unsentPosts';
import type {Scores} from '#/matchmaking/data/match/types';
import type {LineUp} from '#/tournaments/data/subscriptions/types';

/**
 * The saved contents of each form. They are stored on the device as JSON, so they must not contain
 * passwords or codes.
 */
export interface Drafts {
  createTeam: {name: string; tag: string};
  /**
   * Scores of a match by round. Rounds without scores are undefined. After a restart they are null,
   * because drafts are stored as JSON.
   */
  [results: `results ${string}`]: (Scores | null | undefined)[];
  /** The lineup with which a team wants to join a tournament, by championship and team id. */
  [lineUp: `lineUp ${string}`]: LineUp;
  /** Changes to the account's settings that weren't submitted. */
  [settings: `settings ${string}`]: Record<string, string>;
  /** A post or comment that wasn't sent. */
  [unsent: `unsent ${string}`]: UnsentPost;
}
export type DraftKey = keyof Drafts;
type SavedDrafts = Partial<Drafts>;

/** The oldest drafts are deleted, because most drafts of match scores are never needed again. */
const MAX_SAVED_DRAFTS = 100;

interface DraftsState {
  /** Drafts that appear in their forms when the player opens them again. */
  kept: SavedDrafts;
  /**
   * The contents of the forms that were open when the app last moved to the background. They are
   * restored only if the app is closed before it returns to the foreground.
   */
  open: SavedDrafts;
  /** Drafts that are being sent. Restored if the app is closed before the server responds. */
  sent: SavedDrafts;
}

/** Saves the contents of a form and replaces its previous draft. */
export const saveDraft = createAction(
  'SAVE_DRAFT',
  <F extends DraftKey>(form: F, draft: Drafts[F]) => ({payload: {form, draft}}),
);

/**
 * Deletes the draft of a form. With `submittedDraft`, keeps a draft with other contents, because the
 * player has changed the form since.
 */
export const deleteDraft = createAction(
  'DELETE_DRAFT',
  <F extends DraftKey>(form: F, submittedDraft?: Drafts[F]) => ({payload: {form, submittedDraft}}),
);

/** One function for each open form. It returns the form's draft, or undefined if there is none. */
export const openFormReaders = new Set<() => ReturnType<typeof saveDraft> | undefined>();

/** Saves the contents of all open forms, because the system can close the app without notice. */
export const saveOpenForms = createAction('SAVE_OPEN_FORMS', () => {
  const drafts = [...openFormReaders].flatMap(read => read()?.payload ?? []);
  return {payload: Object.fromEntries(drafts.map(({form, draft}) => [form, draft])) as SavedDrafts};
});

/**
 * Stores a draft while it is being sent. Afterwards, dispatch `saveDraft` if the request failed, or
 * `deleteDraft` if it succeeded.
 */
export const saveSubmittedDraft =
  createAction<ReturnType<typeof saveDraft>['payload']>('SAVE_SUBMITTED_DRAFT');

/** Restores forms that were open or being sent when the app was closed or the user signed out. */
const restoreUnfinishedDrafts = ({kept, open, sent}: DraftsState): DraftsState => ({
  kept: {...kept, ...open, ...sent},
  open: {},
  sent: {},
});

function removeDraft(
  {kept, open, sent}: DraftsState,
  {form, submittedDraft}: {form: DraftKey; submittedDraft?: unknown},
): void {
  for (const savedDrafts of [kept, open, sent]) {
    if (!submittedDraft || isEqual(savedDrafts[form], submittedDraft)) delete savedDrafts[form];
  }
}

export const drafts = createReducer<DraftsState>(
  {kept: {}, open: {}, sent: {}},
  {
    [saveDraft.type]: (state, {form, draft}) => {
      removeDraft(state, {form});
      const {kept} = state;
      Object.assign(kept, {[form]: draft});
      const forms = Object.keys(kept) as DraftKey[];
      // The keys are in the order of saving, so the oldest draft comes first.
      for (const oldest of forms.slice(0, -MAX_SAVED_DRAFTS)) delete kept[oldest];
    },
    [deleteDraft.type]: removeDraft,
    [saveOpenForms.type]: (state, open: SavedDrafts) => ({...state, open}),
    [saveSubmittedDraft.type]: ({sent}, {form, draft}) => void Object.assign(sent, {[form]: draft}),
    [APP_STATE_ACTIVE]: state => {
      // The app wasn't closed, so the forms are still open and need no draft.
      if (Object.keys(state.open).length) state.open = {};
    },
    [RESTORED]: restoreUnfinishedDrafts,
    [UNAUTH]: restoreUnfinishedDrafts,
  },
);

export const selectDrafts = (state: RootState): SavedDrafts => state.drafts.kept;
export const selectDraft = <F extends DraftKey>(state: RootState, form: F): Drafts[F] | undefined =>
  state.drafts.kept[form];
