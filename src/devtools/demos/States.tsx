/*
 * Shows the empty state twice, once with just a title and once with a description and two buttons,
 * and then the offline page. The page sits in a box 160 high, so that it doesn't depend on the
 * height of the scroll view.
 */
import {ScrollView, View} from 'react-native';
import EmptyState from '#/ui/states/EmptyState';
import OfflineScreen from '#/ui/states/OfflinePage';
import Divider from '#/ui/surfaces/Divider';
import {Section} from '../Section';

export default function States() {
  return (
    <ScrollView>
      <Section caption="EmptyState">
        <EmptyState title="No hubs" />
        <Divider />
        <EmptyState
          title="No friends yet"
          description="Players that you add, or that add you, are listed here"
          primaryButton={{title: 'Find friends'}}
          secondaryButton={{title: 'Not now', disabled: true}}
        />
      </Section>
      <Section caption="OfflineScreen">
        <View style={{height: 160}}>
          <OfflineScreen />
        </View>
      </Section>
    </ScrollView>
  );
}
