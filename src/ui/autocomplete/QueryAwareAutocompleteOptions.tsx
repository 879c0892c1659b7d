import {useEffect, useEffectEvent, useState} from 'react';
import {useDebounce} from '#/core/hooks/useDebounce';
import AutoCompleteOptions, {type OptionListProps} from './AutoCompleteOptions';

type Props<O> = OptionListProps<O> & {
  query: string;
  request: (query: string) => Promise<readonly O[]>;
  /** How long nobody types before the request goes out, in ms. */
  debounceTimeout?: number;
};

const NONE: readonly never[] = [];

/**
 * Suggestions for a word that is being typed. Every answer is kept, but shown only for its own
 * word: until that comes, and when it fails, the last ones stay.
 */
export default function QueryAwareAutocompleteOptions<O>({
  query,
  request,
  debounceTimeout = 300,
  ...list
}: Props<O>) {
  const [optionsByQuery, setOptionsByQuery] = useState<ReadonlyMap<string, readonly O[]>>(
    new Map(),
  );
  const [shown, setShown] = useState<readonly O[]>(NONE);

  const requestOptions = useDebounce(async (asked: string) => {
    try {
      const options = await request(asked);
      setOptionsByQuery(known => new Map(known).set(asked, options));
    } catch {
      // Not kept: the same word is asked again the next time.
    }
  }, debounceTimeout);
  const handleQuery = useEffectEvent((typed: string) => {
    if (!typed) requestOptions.cancel();
    else if (!optionsByQuery.has(typed)) requestOptions(typed);
  });
  useEffect(() => handleQuery(query), [query]);

  const options = query ? optionsByQuery.get(query) : NONE;
  if (options && options !== shown) setShown(options);
  return <AutoCompleteOptions {...list} options={options ?? shown} />;
}
