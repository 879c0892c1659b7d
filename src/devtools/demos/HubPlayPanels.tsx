/*
 * Shows a play panel for each ID in a fixed list of sandbox hubs. A panel receives only the ID and
 * a button, not the data of the hub, and the button has no press handler of its own.
 */
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {HubPlayPanel} from '#/hubs/play/HubPlayPanel';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';

/** The IDs of some hubs in the sandbox. */
const HUB_IDS = ['1', '2', '3', '8', 'a'].map(end => `00000002-5a5a-4a5a-8a5a-00000000000${end}`);

export default function HubPlayPanels() {
  // Needs an `IntlProvider` higher in the tree, since `useIntl` throws without one.
  const {formatMessage} = useIntl();
  return (
    <OptimizedSafeAreaView disableTopSafeArea>
      <ScrollView contentContainerStyle={{gap: SCREEN_PADDING, padding: SCREEN_PADDING}}>
        {HUB_IDS.map(id => (
          <HubPlayPanel
            key={id}
            hubId={id}
            button={<Button>{formatMessage(sharedMessages.play)}</Button>}
          />
        ))}
      </ScrollView>
    </OptimizedSafeAreaView>
  );
}
