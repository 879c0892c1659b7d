import {FlatList} from 'react-native';
import {countryList, getCountryTranslationKey} from '#/l10n/countryList';
import {SafeFormattedMessage} from '#/l10n/safeMessages';
import {Flag} from '#/ui/media/Flag';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, space} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  padding: ${inset.s};
`;

export default function FlagsList() {
  return (
    <FlatList
      data={countryList.LIST}
      keyExtractor={({isoValue}) => isoValue}
      renderItem={({item}) => (
        <Row>
          <Flag country={item.isoValue} />
          <Text>
            <SafeFormattedMessage id={getCountryTranslationKey(item.value)} />
          </Text>
        </Row>
      )}
    />
  );
}
