import {useEffect} from 'react';
import {selectVCardsFetched} from '#/core/device/init';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectBadgeType} from '#/users/data/summaries/selectors';
import {selectAvatar, selectFetchingVCard, selectHasVCard} from './selectors';
import {getMissingVCards} from './thunks';

/** The users whose vCards will be requested after the current render. */
const queuedUserIds = new Set<string>();

/** Loads a user's vCard (profile) if it is missing. Rows that appear together share one request. */
export function useEnsureVCard(userId: string | undefined): void {
  const dispatch = useAppDispatch();
  const isMissing = useAppSelector(
    state =>
      userId !== undefined &&
      // At startup, the vCards of all friends are loaded with one request. Wait for its response.
      selectVCardsFetched(state) &&
      !selectHasVCard(state, {userId}) &&
      !selectFetchingVCard(state, {userId}),
  );
  useEffect(() => {
    if (!userId || !isMissing) return;
    queuedUserIds.add(userId);
    const timer = setTimeout(() => {
      // Add the id again, because another row of the same user might have removed it while
      // unmounting.
      queuedUserIds.add(userId);
      const ids = [...queuedUserIds];
      queuedUserIds.clear();
      void dispatch(getMissingVCards(ids));
    });
    return () => {
      clearTimeout(timer);
      queuedUserIds.delete(userId);
    };
  }, [dispatch, isMissing, userId]);
}

export function useUserAvatarAndBadge({userId}: {userId?: string}) {
  const avatar = useAppSelector(state => (userId ? selectAvatar(state, {userId}) : undefined));
  const userBadge = useAppSelector(state => selectBadgeType(state, {userId}));
  return {avatar, userBadge};
}
