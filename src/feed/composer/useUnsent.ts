import {useEffect, useEffectEvent, useRef} from 'react';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {forgetUnsent, selectUnsent, type Unsent} from '#/feed/data/unsentSlice';

/**
 * Hands a composer back what could not be sent, as soon as its field is empty. It is kept, also over
 * visits, until it is sent again or wiped out. Gives the function to call on sending.
 */
export function useUnsent(
  postId: string | undefined,
  text: string,
  restore: (unsent: Unsent) => void,
): () => void {
  const dispatch = useAppDispatch();
  const unsent = useAppSelector(state => selectUnsent(state, postId));
  const handed = useRef<{id: string; isInField: boolean}>(undefined);

  const forget = () => {
    if (handed.current) dispatch(forgetUnsent(handed.current.id));
    handed.current = undefined;
  };
  const follow = useEffectEvent((waiting: Unsent | undefined, isEmpty: boolean) => {
    if (handed.current) {
      if (!isEmpty) handed.current.isInField = true;
      else if (handed.current.isInField) forget();
    } else if (waiting && isEmpty) {
      handed.current = {id: waiting.requestId, isInField: false};
      restore(waiting);
    }
  });
  const isEmpty = text === '';
  useEffect(() => follow(unsent, isEmpty), [unsent, isEmpty]);
  return forget;
}
