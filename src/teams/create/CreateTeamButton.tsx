/*
 * Renders a localized button that opens the `CreateTeam` screen without params, so the button
 * itself doesn't preselect a game.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';

export function CreateTeamButton() {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  return (
    <Button onPress={() => navigation.navigate('CreateTeam')}>
      {formatMessage(sharedMessages.create)}
    </Button>
  );
}
