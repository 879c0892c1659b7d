import {useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {selectCurrentUserGender} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {ROW_INSET} from '#/ui/async/screenPadding';
import Radio from '#/ui/controls/Radio';
import ListContent from '#/ui/surfaces/ListContent';
import {SettingsForm} from '../shared/SettingsForm';
import {useSaveAccount} from '../shared/useSaveAccount';

const GENDERS = ['Female', 'Male'] as const;

export function SettingsGender() {
  const {formatMessage} = useIntl();
  const storedGender = useAppSelector(selectCurrentUserGender);
  const [gender, setGender] = useState(storedGender);
  const {save, isSaving} = useSaveAccount();
  return (
    <SettingsForm
      canSave={Boolean(gender) && gender !== storedGender}
      isSaving={isSaving}
      onSave={() => save({gender})}
    >
      <View style={{marginHorizontal: -ROW_INSET}}>
        {GENDERS.map(value => {
          const label = formatMessage(sharedMessages[`gender${value}`]);
          const select = () => setGender(value);
          return (
            <ListContent
              key={value}
              middleSlot={label}
              isSelected={value === gender}
              onPress={select}
              rightControl={
                <Radio accessibilityLabel={label} selected={value === gender} onPress={select} />
              }
            />
          );
        })}
      </View>
    </SettingsForm>
  );
}
