import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {deleteDraft} from '#/core/memory/drafts';
import {useAppSelector} from '#/core/store/hooks';
import {selectServerTimeNow} from '#/core/time/serverTime';
import {formOf, keepUnsent, selectUnsent, type Unsent} from '#/feed/data/unsent';
import type {Attempt} from '#/feed/data/writeOnce';
import {useSaveDraftOnInterruption} from '#/navigation/useSaveDraftOnInterruption';
import {randomId} from '#/platform/random';

interface Composer {
  text: string;
  /** What would be sent now. */
  read: () => Omit<Unsent, 'requestId'>;
  restore: (unsent: Unsent) => void;
}

/**
 * Hands a composer back what could not be sent, or was being written when a link closed it, as soon
 * as its field is empty. It is kept, also over visits, until it is sent again or wiped out. Gives the
 * function to call on sending.
 */
export function useUnsent(
  postId: string | undefined,
  {text, read, restore}: Composer,
): () => Attempt {
  const store = useStore<RootState>();
  const [ownId] = useState(randomId);
  const unsent = useAppSelector(state => selectUnsent(state, postId));
  const handed = useRef<{id: string; since?: number; isInField: boolean}>(undefined);

  const forget = () => {
    if (handed.current) store.dispatch(deleteDraft(formOf(handed.current.id)));
    handed.current = undefined;
  };
  const follow = useEffectEvent((waiting: Unsent | undefined, isEmpty: boolean) => {
    if (handed.current) {
      if (!isEmpty) handed.current.isInField = true;
      else if (handed.current.isInField) forget();
    } else if (waiting && isEmpty) {
      handed.current = {id: waiting.requestId, since: waiting.since, isInField: false};
      restore(waiting);
    }
  });
  const isEmpty = text === '';
  useEffect(() => follow(unsent, isEmpty), [unsent, isEmpty]);

  const take = () => {
    const since = handed.current?.since;
    forget();
    return since;
  };
  useSaveDraftOnInterruption(() => {
    if (!text.trim()) return;
    const {id = ownId, since} = handed.current ?? {};
    return keepUnsent({...read(), postId, requestId: id, since});
  });
  return () => {
    const since = take();
    return since ? {since, isRepeat: true} : {since: selectServerTimeNow(store.getState())};
  };
}
