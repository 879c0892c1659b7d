/*
 * Offers two genders as radio rows and saves the selected one. The selection combines the player's
 * unsaved choice with the gender in the store, and the choice takes precedence while it differs.
 */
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

/**
 * These exact strings are both the saved values and the endings of the message keys: "Female"
 * leads to genderFemale. Changing one affects both uses.
 */
const GENDERS = ['Female', 'Male'] as const;

export function SettingsGender() {
  const {formatMessage} = useIntl();
  const storedGender = useAppSelector(selectCurrentUserGender);
  // Store only the player's choice, so that the form shows changes from other devices.
  const [chosenGender, setChosenGender] = useState<string>();
  // Once the choice is saved, it must not hide later changes either.
  if (chosenGender && chosenGender === storedGender) setChosenGender(undefined);
  // Without a choice, this equals the stored gender, so there is nothing to save. Tapping the
  // stored gender again also ends in that state, because the check above discards the choice.
  const gender = chosenGender ?? storedGender;
  const {save, isSaving} = useSaveAccount();
  return (
    <SettingsForm
      canSave={gender !== storedGender}
      isSaving={isSaving}
      onSave={() => save({gender})}
    >
      <View style={{marginHorizontal: -ROW_INSET}}>
        {GENDERS.map(value => {
          const label = formatMessage(sharedMessages[`gender${value}`]);
          // The row and its radio button share this handler, so a tap on either has the same
          // effect.
          const select = () => setChosenGender(value);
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
