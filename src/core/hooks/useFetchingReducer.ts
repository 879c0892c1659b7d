import {useReducer} from 'react';

interface FetchState<T> {
  data: T;
  isLoading: boolean;
  /** Whether the last fetch failed. If so, `data` keeps its previous value. */
  hasError: boolean;
}

/** Stores the state of a fetch that doesn't use Redux. Returns this state and its setters. */
export function useFetchingReducer<T>(initialData: T) {
  const initial: FetchState<T> = {data: initialData, isLoading: false, hasError: false};
  const [state, updateState] = useReducer(
    (previous: FetchState<T>, changes: Partial<FetchState<T>> | 'reset') =>
      changes === 'reset' ? initial : {...previous, ...changes},
    initial,
  );
  const setLoading = () => updateState({isLoading: true});
  const setSuccess = (data: T) => updateState({data, isLoading: false, hasError: false});
  const setFailure = () => updateState({isLoading: false, hasError: true});
  const reset = () => updateState('reset');
  return [state, setLoading, setSuccess, setFailure, reset] as const;
}
