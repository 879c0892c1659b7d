import {type NavigationProp, useNavigation} from '@react-navigation/native';
import {ScrollView} from 'react-native';
import {useBottomPadding} from '#/ui/async/screenPadding';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import ListContent from '#/ui/surfaces/ListContent';
import {PhoneSettings} from './PhoneSettings';
import {storybookDemos} from './storybookDemos';

/** Screens that are hard to reach in the app, so the catalog has links to them. */
const APP_SCREENS = [
  {
    label: 'NotificationPermissions',
    stack: 'Modal',
    screen: 'NotificationPermissions',
    params: {isForcedOpen: true},
  },
  {
    label: 'InviteAcceptanceScreen',
    stack: 'MatchroomModal',
    screen: 'AcceptInvite',
    params: {inviteCode: ''},
  },
] as const;

/** The first screen of the component catalog, with links to all demos. */
export function Storybook() {
  const navigation = useNavigation<NavigationProp<Record<string, object | undefined>>>();
  // Without a parent navigator, the catalog is a separate page and can't open the app's screens.
  const isPage = !navigation.getParent();
  const paddingBottom = useBottomPadding();
  const appScreens = isPage ? [] : APP_SCREENS;
  const rows = [
    ...appScreens.map(({label, stack, screen, params}) => ({
      label,
      open: () => navigation.navigate(stack, {screen, params}),
    })),
    ...Object.keys(storybookDemos).map(name => ({
      label: name,
      open: () => navigation.navigate(name),
    })),
  ];
  return (
    <ScrollView contentContainerStyle={{paddingBottom}}>
      {isPage && <PhoneSettings />}
      {rows.map(({label, open}) => (
        <ListContent
          key={label}
          middleSlot={label}
          rightSlot={<Icon source={appIcons.icon_arrow_right} isRTLAware />}
          onPress={open}
        />
      ))}
    </ScrollView>
  );
}
