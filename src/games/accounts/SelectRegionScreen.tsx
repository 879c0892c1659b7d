/*
 * Lists the regions from the route and sends the chosen one to the server when the player saves.
 * Tapping a row changes only local state, so leaving without saving discards the choice. A
 * successful update closes the screen, while a failed one shows the error and keeps the choice for
 * another try.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {useUpdateRegion} from '#/games/data/profile/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useHeaderButtons} from '#/navigation/header/useHeaderButtons';
import type {ScreenProps} from '#/navigation/routes/params';
import {ROW_INSET, useBottomPadding} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useGoBack} from '#/ui/header/useGoBack';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import ListContent from '#/ui/surfaces/ListContent';
import {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';

/** Lets players change the region of their account in one game. */
export function SelectRegionScreen({route}: ScreenProps<'SelectRegion'>) {
  const {regions, selectedRegion, gameId} = route.params;
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const {showServerError} = useResultToasts();
  const paddingBottom = useBottomPadding();
  const [region, setRegion] = useState(selectedRegion);
  const {dispatchAndWait, isLoading} = useUpdateRegion();

  // Sends nothing if no region is selected. Passing both handlers to one `then` means that
  // `showServerError` handles failures of the update, but not errors thrown by `goBack`.
  const save = () =>
    region && dispatchAndWait({game: gameId, update: {region}}).then(goBack, showServerError);
  // `selectedRegion` remains the saved value to compare with. If it is `EU`, tapping `NA` enables
  // the button and tapping `EU` again disables it.
  useHeaderButtons({
    right: (
      <Button
        variant="text"
        disabled={region === selectedRegion}
        isLoading={isLoading}
        onPress={save}
      >
        {formatMessage(sharedMessages.save)}
      </Button>
    ),
  });

  // The rows are disabled during the update so that the check mark can't move away from the region
  // being saved.
  return (
    <ScrollView contentContainerStyle={{padding: ROW_INSET, paddingBottom}}>
      {regions?.map(name => (
        <ListContent
          key={name}
          middleSlot={name}
          rightSlot={
            name === region && (
              <Icon source={appIcons.icon_check_alone} color={white.full(themeProps)} />
            )
          }
          isSelected={name === region}
          disabled={isLoading}
          onPress={() => setRegion(name)}
        />
      ))}
    </ScrollView>
  );
}
