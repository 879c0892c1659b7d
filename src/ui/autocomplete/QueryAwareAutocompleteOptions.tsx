import {type Ref, useEffect, useEffectEvent, useImperativeHandle, useState} from 'react';
import {useDebounce} from '#/core/hooks/useDebounce';
import AutoCompleteOptions, {type OptionListProps} from './AutoCompleteOptions';

type Props<O> = OptionListProps<O> & {
  query: string;
  request: (query: string) => Promise<readonly O[]>;
  /** How long to wait after the last keystroke before sending the request, in ms. */
  debounceTimeout?: number;
  /** Receives the visible options. */
  ref?: Ref<readonly O[]>;
};

const NO_OPTIONS: readonly never[] = [];

/**
 * Shows suggestions for the word being typed. Responses are cached by query. While a request is
 * in flight or if it fails, the previous suggestions stay visible.
 */
export default function QueryAwareAutocompleteOptions<O>({
  query,
  request,
  debounceTimeout = 300,
  ref,
  ...listProps
}: Props<O>) {
  const [optionsByQuery, setOptionsByQuery] = useState<ReadonlyMap<string, readonly O[]>>(
    new Map(),
  );
  const [lastLoadedOptions, setLastLoadedOptions] = useState<readonly O[]>(NO_OPTIONS);

  const requestOptions = useDebounce(async (requestedQuery: string) => {
    try {
      const options = await request(requestedQuery);
      setOptionsByQuery(previous => new Map(previous).set(requestedQuery, options));
    } catch {
      // Failures aren't cached, so the request is sent again when the user types this query again.
    }
  }, debounceTimeout);
  const handleQuery = useEffectEvent((newQuery: string) => {
    if (!newQuery) requestOptions.cancel();
    else if (!optionsByQuery.has(newQuery)) requestOptions(newQuery);
  });
  useEffect(() => handleQuery(query), [query]);

  const options = query ? optionsByQuery.get(query) : NO_OPTIONS;
  if (options && options !== lastLoadedOptions) setLastLoadedOptions(options);
  const visibleOptions = options ?? lastLoadedOptions;
  useImperativeHandle(ref, () => visibleOptions, [visibleOptions]);
  return <AutoCompleteOptions {...listProps} options={visibleOptions} />;
}
