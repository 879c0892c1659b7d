import {createAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {APP_STATE_ACTIVE} from '#/core/device/appState';
import {createReducer} from '#/core/store/createReducer';
import {RESTORED} from '#/core/store/persistence';
import {UNAUTH} from '#/core/store/session';
import type {UnsentPost} from '#/feed/data/unsentPosts';
import type {Scores} from '#/matchmaking/data/match/types';
import type {LineUp} from '#/tournaments/data/subscriptions/types';

/** What each form keeps, as JSON holds it. It lies on the disk: no password and no code goes in here. */
export interface Drafts {
  createTeam: {name: string; tag: string};
  /** A match's scores by round. One that nobody has typed in yet is a gap. */
  [results: `results ${string}`]: (Scores | null | undefined)[];
  /** The line-up with which a team is about to join, by tournament and team. */
  [lineUp: `lineUp ${string}`]: LineUp;
  /** What was typed over the account's own. */
  [settings: `settings ${string}`]: Record<string, string>;
  /** A post or a comment. */
  [unsent: `unsent ${string}`]: UnsentPost;
}
export type DraftKey = keyof Drafts;
type SavedDrafts = Partial<Drafts>;

/** Nobody comes back to the scores of every match. */
const MAX_SAVED_DRAFTS = 100;

interface DraftsState {
  kept: SavedDrafts;
  /** What stood in the open forms when the app was last left. It counts if the app has ended since. */
  open: SavedDrafts;
  /** What has left its form, and may not arrive if the app ends now. */
  sent: SavedDrafts;
}

/** Keeps what stood in a form, in place of what was kept of it before. */
export const saveDraft = createAction(
  'KEEP_DRAFT',
  <F extends DraftKey>(form: F, draft: Drafts[F]) => ({payload: {form, draft}}),
);
export const deleteDraft = createAction<DraftKey>('FORGET_DRAFT');

/** How each open form tells what to keep of it, if anything. */
export const openFormReaders = new Set<() => ReturnType<typeof saveDraft> | undefined>();

/** For when the app may end without another word. */
export const saveOpenForms = createAction('NOTE_OPEN_FORMS', () => {
  const drafts = [...openFormReaders].flatMap(read => read()?.payload ?? []);
  return {payload: Object.fromEntries(drafts.map(({form, draft}) => [form, draft])) as SavedDrafts};
});

/** Until it is kept, as it has failed, or forgotten. */
export const saveSubmittedDraft =
  createAction<ReturnType<typeof saveDraft>['payload']>('NOTE_ON_ITS_WAY');

/** The app or the login has ended in the middle of them. */
const restoreUnfinishedDrafts = ({kept, open, sent}: DraftsState): DraftsState => ({
  kept: {...kept, ...open, ...sent},
  open: {},
  sent: {},
});

function removeDraft({kept, open, sent}: DraftsState, form: DraftKey): void {
  for (const savedDrafts of [kept, open, sent]) delete savedDrafts[form];
}

export const drafts = createReducer<DraftsState>(
  {kept: {}, open: {}, sent: {}},
  {
    [saveDraft.type]: (state, {form, draft}) => {
      removeDraft(state, form);
      const {kept} = state;
      Object.assign(kept, {[form]: draft});
      const forms = Object.keys(kept) as DraftKey[];
      for (const oldest of forms.slice(0, -MAX_SAVED_DRAFTS)) delete kept[oldest];
    },
    [deleteDraft.type]: removeDraft,
    [saveOpenForms.type]: (state, open: SavedDrafts) => ({...state, open}),
    [saveSubmittedDraft.type]: ({sent}, {form, draft}) => void Object.assign(sent, {[form]: draft}),
    [APP_STATE_ACTIVE]: state => {
      if (Object.keys(state.open).length) state.open = {};
    },
    [RESTORED]: restoreUnfinishedDrafts,
    [UNAUTH]: restoreUnfinishedDrafts,
  },
);

export const selectDrafts = (state: RootState): SavedDrafts => state.drafts.kept;
export const selectDraft = <F extends DraftKey>(state: RootState, form: F): Drafts[F] | undefined =>
  state.drafts.kept[form];
