import {type NavigationProp, useNavigation} from '@react-navigation/native';
import {ScrollView} from 'react-native';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import ListContent from '#/ui/surfaces/ListContent';
import {storybookDemos} from './storybookDemos';

/** The index of the catalogue. */
export function Storybook() {
  const navigation = useNavigation<NavigationProp<Record<string, undefined>>>();
  return (
    <ScrollView>
      {Object.keys(storybookDemos).map(name => (
        <ListContent
          key={name}
          middleSlot={name}
          rightSlot={<Icon source={appIcons.icon_arrow_right} isRTLAware />}
          onPress={() => navigation.navigate(name)}
        />
      ))}
    </ScrollView>
  );
}
