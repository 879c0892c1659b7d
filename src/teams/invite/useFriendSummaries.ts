import {useEffect, useState} from 'react';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {getMissingUserSummaries} from '#/users/data/summaries/getMissingUserSummaries';
import {useGetChunkedUserSummaries} from '#/users/data/summaries/hooks';
import {makeSelectMissingUserSummaries} from '#/users/data/summaries/selectors';

/** Loads the names and avatars of the user's friends, and returns whether some are missing. */
export function useFriendSummaries() {
  const dispatch = useAppDispatch();
  const friendsIds = useAppSelector(selectFriendsIds);
  useGetChunkedUserSummaries(friendsIds);
  const [selectMissingIds] = useState(makeSelectMissingUserSummaries);
  const missingIds = useAppSelector(state => selectMissingIds(state, {userIds: friendsIds}));
  const isIncomplete = missingIds.length > 0;
  const isFetching = useAppSelector(({userSummaries_next: {pendingIds}}) =>
    missingIds.some(id => pendingIds[id]),
  );
  // Keep the failure during automatic retries, so that the error stays on screen until all friends
  // are loaded.
  const [hasFetchFailed, setHasFetchFailed] = useState(false);
  useEffect(() => {
    if (isFetching) return () => setHasFetchFailed(true);
    if (!isIncomplete) setHasFetchFailed(false);
  }, [isFetching, isIncomplete]);

  function retry(): void {
    setHasFetchFailed(false);
    void dispatch(getMissingUserSummaries(friendsIds ?? []));
  }
  return {isIncomplete, hasFailed: isIncomplete && hasFetchFailed, retry};
}
