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

const Search = styled.View`
  flex-direction: row;
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

export function SettingsCountry() {
  const {formatMessage} = useIntl();
  const translate = useTranslateSafeMessage();
  const paddingBottom = useBottomPadding();
  const stored = useAppSelector(selectCurrentUserCountry)?.toUpperCase();
  const {choose} = useSaveAccount();
  const [query, setQuery] = useState('');
  const isWanted = createTextMatcher(query);
  const countries = countryList.LIST.filter(({value}) =>
    isWanted(translate({id: getCountryTranslationKey(value)})),
  );
  return (
    <KeyboardAwareView>
      <Search>
        <SearchInput autoCorrect={false} onChangeText={setQuery} onClearText={() => setQuery('')} />
      </Search>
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
            isSelected={isoValue === stored}
            onPress={() => choose({country: isoValue})}
          />
        )}
      />
    </KeyboardAwareView>
  );
}
