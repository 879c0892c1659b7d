import SearchInput from './SearchInput';

type Props = {autoFocus?: boolean; onChangeText: (text: string) => void};

/** A search field for headers. Clearing the field calls `onChangeText` with an empty string. */
export const HeaderSearchBar = ({autoFocus, onChangeText}: Props) => (
  <SearchInput
    autoFocus={autoFocus}
    autoCorrect={false}
    onChangeText={onChangeText}
    onClearText={() => onChangeText('')}
  />
);
