import {useEffect} from 'react';
import {selectVCardsFetched} from '#/core/device/init';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectBadgeType} from '#/users/data/summaries/selectors';
import {selectAvatar, selectFetchingVCard, selectHasVCard} from './selectors';
import {getMissingVCards} from './thunks';

/** Whom the rows that were drawn together are waiting for. */
const queuedUserIds = new Set<string>();

/** Sees to it that the store holds this user's card. Rows that appear together ask together. */
export function useEnsureVCard(userId: string | undefined): void {
  const dispatch = useAppDispatch();
  const isMissing = useAppSelector(
    state =>
      userId !== undefined &&
      // The friends' cards come in one answer at the start.
      selectVCardsFetched(state) &&
      !selectHasVCard(state, {userId}) &&
      !selectFetchingVCard(state, {userId}),
  );
  useEffect(() => {
    if (!userId || !isMissing) return;
    queuedUserIds.add(userId);
    const timer = setTimeout(() => {
      const ids = [...queuedUserIds.add(userId)];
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
