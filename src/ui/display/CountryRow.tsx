import {getCountryTranslationKey} from '#/l10n/countryList';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {Flag} from '#/ui/media/Flag';
import ListContent from '#/ui/surfaces/ListContent';
import {RowCheck} from '#/ui/surfaces/RowCheck';

type Props = {code: string; isSelected?: boolean; onPress?: () => void};

/** A list row with a country's flag and its name in the app's language. */
export function CountryRow({code, isSelected, onPress}: Props) {
  const translate = useTranslateSafeMessage();
  return (
    <ListContent
      leftSlot={<Flag country={code} />}
      middleSlot={translate({id: getCountryTranslationKey(code)})}
      rightSlot={isSelected && <RowCheck />}
      isSelected={isSelected}
      onPress={onPress}
    />
  );
}
