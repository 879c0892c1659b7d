/*
 * Shows a square icon button that opens a small action sheet, where the player can leave the
 * tournament or cancel. The open sheet is held as a single name in the shared banner context.
 * Pressing the leave button therefore leaves nothing yet: it replaces 'moreSheet' with 'leave',
 * and the sheet of that name takes over.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import {appIcons} from '#/ui/media/appIcons';
import ActionSheet from '#/ui/sheets/ActionSheet';
import {sizing} from '#/ui/theme/tokens';
import {Column} from '../../layout';
import {useBannerSheet} from '../BannerSheet';
import {useTeamBanner} from '../context';

export function EasyJoinActionSheet() {
  const {formatMessage} = useIntl();
  const {setCurrentBottomSheet, closeBottomSheet} = useTeamBanner();
  // This has to be the name that the button's `onPress` sets, because the name is the only link
  // between them.
  const sheet = useBannerSheet('moreSheet');
  return (
    <>
      <Button
        variant="filled"
        color="alternative"
        icon={appIcons.icon_more}
        iconVariant="square"
        iconSize="large"
        style={{width: sizing(10), height: sizing(10)}}
        accessibilityLabel={formatMessage(sharedMessages.moreOptions)}
        testID="teamOptions"
        onPress={() => setCurrentBottomSheet('moreSheet')}
      />
      <ActionSheet {...sheet}>
        <Column>
          <WideButton variant="text" color="alert" onPress={() => setCurrentBottomSheet('leave')}>
            {formatMessage(sharedMessages.leaveTournament)}
          </WideButton>
          <WideButton variant="text" color="hint" onPress={closeBottomSheet}>
            {formatMessage(sharedMessages.cancel)}
          </WideButton>
        </Column>
      </ActionSheet>
    </>
  );
}
