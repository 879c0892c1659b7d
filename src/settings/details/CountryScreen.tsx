/*
 * Shows a searchable list of countries in which a tap saves the country at once, without a save
 * button. The search text filters the list on each render, using the translated names, so players
 * search in the language they see. The selected row follows the store rather than the tap.
 */
import {FlashList} from '@shopify/flash-list';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserCountry} from '#/auth/currentUser/account';
import {createTextMatcher} from '#/core/createTextMatcher';
import {useAppSelector} from '#/core/store/hooks';
import {countryList, getCountryTranslationKey} from '#/l10n/countryList';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {ROW_INSET, SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import {CountryRow} from '#/ui/display/CountryRow';
import SearchInput from '#/ui/inputs/SearchInput';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import EmptyState from '#/ui/states/EmptyState';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {useSaveAccount} from '../shared/useSaveAccount';

const SearchBar = styled.View`
  flex-direction: row;
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

export function SettingsCountry() {
  const {formatMessage} = useIntl();
  const translate = useTranslateSafeMessage();
  const paddingBottom = useBottomPadding();
  // The selected row is found by an exact comparison with the ISO codes of the list, so a code
  // stored as "de" must become "DE" first. Without a stored country, no row is selected.
  const storedCountry = useAppSelector(selectCurrentUserCountry)?.toUpperCase();
  const {saveWithoutToast} = useSaveAccount();
  const [query, setQuery] = useState('');
  const matchesQuery = createTextMatcher(query);
  // The list items have two codes. Here, `value` leads to the translated name, while the rows
  // below use `isoValue` as their key, for the selection and for saving.
  const countries = countryList.LIST.filter(({value}) =>
    matchesQuery(translate({id: getCountryTranslationKey(value)})),
  );
  // Taps are handled while the keyboard is open, so the first tap on a search result selects the
  // country instead of only closing the keyboard.
  return (
    <KeyboardAwareView>
      <SearchBar>
        <SearchInput autoCorrect={false} onChangeText={setQuery} onClearText={() => setQuery('')} />
      </SearchBar>
      <FlashList
        data={countries}
        keyExtractor={({isoValue}) => isoValue}
        keyboardShouldPersistTaps="handled"
        maintainVisibleContentPosition={{disabled: true}}
        contentContainerStyle={{paddingHorizontal: ROW_INSET, paddingBottom}}
        ListEmptyComponent={<EmptyState title={formatMessage(sharedMessages.noResultsFound)} />}
        renderItem={({item: {isoValue}}) => (
          <CountryRow
            code={isoValue}
            isSelected={isoValue === storedCountry}
            onPress={() => saveWithoutToast({country: isoValue})}
          />
        )}
      />
    </KeyboardAwareView>
  );
}
