import type {RootState} from '#/app/rootReducer';
import type {AppThunk} from '#/core/requests/types';
import {getUserSummaries} from './requests';
import {makeSelectMissingUserSummaries} from './selectors';

/** The server accepts at most this many IDs in one request. */
const MAX_IDS_PER_REQUEST = 100;

const selectMissingIds = makeSelectMissingUserSummaries();

/**
 * Fetches the summaries that are neither cached nor in flight. Resolves to true if the summaries of
 * all these users are now cached.
 */
export const getMissingUserSummaries =
  (userIds: readonly string[]): AppThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const state = getState() as RootState;
    const {pendingIds} = state.userSummaries_next;
    const ids = [...new Set(selectMissingIds(state, {userIds}))].filter(id => !pendingIds[id]);
    const chunks = Array.from({length: Math.ceil(ids.length / MAX_IDS_PER_REQUEST)}, (_, i) =>
      ids.slice(i * MAX_IDS_PER_REQUEST, (i + 1) * MAX_IDS_PER_REQUEST),
    );
    await Promise.all(chunks.map(chunk => dispatch(getUserSummaries(chunk))));
    return selectMissingIds(getState() as RootState, {userIds}).length === 0;
  };
