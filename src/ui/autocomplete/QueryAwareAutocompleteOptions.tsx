import {useEffect, useEffectEvent, useState} from 'react';
import {useDebounce} from '#/core/hooks/useDebounce';
import AutoCompleteOptions, {type OptionListProps} from './AutoCompleteOptions';

type Props<O> = OptionListProps<O> & {
  query: string;
  request: (query: string) => Promise<readonly O[]>;
  /** How long nobody types before the request goes out, in ms. */
  debounceTimeout?: number;
};

const NO_OPTIONS: readonly never[] = [];

/**
 * Suggestions for a word that is being typed. Every answer is kept, but shown only for its own
 * word: until that comes, and when it fails, the last ones stay.
 */
export default function QueryAwareAutocompleteOptions<O>({
  query,
  request,
  debounceTimeout = 300,
  ...listProps
}: Props<O>) {
  const [optionsByQuery, setOptionsByQuery] = useState<ReadonlyMap<string, readonly O[]>>(
    new Map(),
  );
  const [shownOptions, setShownOptions] = useState<readonly O[]>(NO_OPTIONS);

  const requestOptions = useDebounce(async (requestedQuery: string) => {
    try {
      const options = await request(requestedQuery);
      setOptionsByQuery(previous => new Map(previous).set(requestedQuery, options));
    } catch {
      // Not kept: the same word is asked again the next time.
    }
  }, debounceTimeout);
  const handleQuery = useEffectEvent((newQuery: string) => {
    if (!newQuery) requestOptions.cancel();
    else if (!optionsByQuery.has(newQuery)) requestOptions(newQuery);
  });
  useEffect(() => handleQuery(query), [query]);

  const options = query ? optionsByQuery.get(query) : NO_OPTIONS;
  if (options && options !== shownOptions) setShownOptions(options);
  return <AutoCompleteOptions {...listProps} options={options ?? shownOptions} />;
}
