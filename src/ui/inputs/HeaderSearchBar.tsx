import SearchInput from './SearchInput';

type Props = {autoFocus?: boolean; onChangeText: (text: string) => void};

/** The search field of a header. It tells of its text when the typing rests, and of "" when cleared. */
export const HeaderSearchBar = ({autoFocus, onChangeText}: Props) => (
  <SearchInput
    autoFocus={autoFocus}
    autoCorrect={false}
    onChangeText={onChangeText}
    onClearText={() => onChangeText('')}
  />
);
