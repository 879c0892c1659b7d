import {useEffect} from 'react';
import {selectVCardsFetched} from '#/core/device/init';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectBadgeType} from '#/users/data/summaries/selectors';
import {selectAvatar, selectFetchingVCard, selectHasVCard} from './selectors';
import {getMissingVCards} from './thunks';

/** Whom the rows that were drawn together are waiting for. */
const wanted = new Set<string>();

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
    wanted.add(userId);
    const timer = setTimeout(() => {
      const ids = [...wanted.add(userId)];
      wanted.clear();
      void dispatch(getMissingVCards(ids));
    });
    return () => {
      clearTimeout(timer);
      wanted.delete(userId);
    };
  }, [dispatch, isMissing, userId]);
}

export function useUserAvatarAndBadge({userId}: {userId?: string}) {
  const avatar = useAppSelector(state => (userId ? selectAvatar(state, {userId}) : undefined));
  const userBadge = useAppSelector(state => selectBadgeType(state, {userId}));
  return {avatar, userBadge};
}
