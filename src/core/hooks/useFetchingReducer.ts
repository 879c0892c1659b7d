import {useReducer} from 'react';

interface Fetching<T> {
  data: T;
  isLoading: boolean;
  /** Whether the last fetch failed. Its data is that of the one before. */
  hasError: boolean;
}

/** How a fetch goes that is no request of the store, and how to say that it goes on. */
export function useFetchingReducer<T>(initialData: T) {
  const initial: Fetching<T> = {data: initialData, isLoading: false, hasError: false};
  const [state, change] = useReducer(
    (last: Fetching<T>, next: Partial<Fetching<T>> | 'reset') =>
      next === 'reset' ? initial : {...last, ...next},
    initial,
  );
  const setLoading = () => change({isLoading: true});
  const setSuccess = (data: T) => change({data, isLoading: false, hasError: false});
  const setFailure = () => change({isLoading: false, hasError: true});
  const reset = () => change('reset');
  return [state, setLoading, setSuccess, setFailure, reset] as const;
}
