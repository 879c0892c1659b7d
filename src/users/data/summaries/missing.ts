import type {RootState} from '#/app/rootReducer';
import type {AppThunk} from '#/core/requests/types';
import {getUserSummaries} from './requests';
import {makeSelectMissingUserSummaries} from './selectors';

/** The most ids that the service takes in one call. */
const LIST_SIZE = 100;

const selectMissing = makeSelectMissingUserSummaries();

/**
 * Fetches those summaries that are neither held nor on their way. Resolves with whether all are
 * held now.
 */
export const getMissingUserSummaries =
  (userIds: readonly string[]): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const state = getState() as RootState;
    const {awaited} = state.userSummaries_next;
    const ids = [...new Set(selectMissing(state, {userIds}))].filter(id => !awaited[id]);
    const lists = Array.from({length: Math.ceil(ids.length / LIST_SIZE)}, (_, i) =>
      ids.slice(i * LIST_SIZE, (i + 1) * LIST_SIZE),
    );
    await Promise.all(lists.map(list => dispatch(getUserSummaries(list))));
    return selectMissing(getState() as RootState, {userIds}).length === 0;
  };
