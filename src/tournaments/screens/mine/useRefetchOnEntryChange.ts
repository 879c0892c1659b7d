import {useNavigation} from '@react-navigation/native';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {useAppSelector} from '#/core/store/hooks';
import {selectCurrentUserSubscriptions} from '#/tournaments/data/subscriptions/selectors';
import type {LoadingState} from '#/ui/async/loadingState';
import {useRefetchOnChange} from '#/ui/async/useRefetchOnChange';

/** Several events within this time cause only one request. */
const DEBOUNCE_MS = 1000;

/**
 * Refetches a list of the user's tournaments when an event has changed one of the user's entries. A
 * teammate or another device might have joined a tournament that is still missing from the list.
 */
export function useRefetchOnEntryChange(request: LoadingState): void {
  const navigation = useNavigation();
  const entries = useDebouncedProp(useAppSelector(selectCurrentUserSubscriptions), DEBOUNCE_MS);
  useRefetchOnChange(entries, {
    ...request,
    // A covered list is refetched when the user returns to it.
    revalidate: options => navigation.isFocused() && request.revalidate(options),
  });
}
