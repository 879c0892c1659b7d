/*
 * Renders the stack header and the header of the home tab, and checks what a user or a screen
 * reader finds there: the title, the buttons, the badge and the effect of going back. Most tests
 * pass hand-made props, so the title must come from the route and the options alone. The test of
 * nested stacks mounts real navigators instead, because going back depends on their state.
 */
import {type NavigationProp, useNavigation} from '@react-navigation/native';
import {
  createNativeStackNavigator,
  type NativeStackHeaderProps,
} from '@react-navigation/native-stack';
import {fireEvent, screen} from '@testing-library/react-native';
import {StyleSheet, Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {StackHeader} from '#/navigation/header/StackHeader';
import {ThemeProvider} from '#/ui/theme/styled';
import {getThemeForLocale} from '#/ui/theme/theme';
import {renderInApp} from '../../../tests/renderInApp';
import {TabHeader} from './TabHeader';

/**
 * The cast hides that `navigation` is absent, so a header that reads it while rendering gets
 * undefined here.
 */
const props = (name: string, params?: object, options = {}) =>
  ({route: {key: name, name, params}, options}) as unknown as NativeStackHeaderProps;

// The rows fix the order of precedence: a label wins over a team, and `team` wins over
// `tournamentTeam`. An empty label counts as none, so the title of the screen itself appears. The
// type "constructor" is a name that plain objects inherit, so a careless lookup would find a
// function instead of nothing.
test.each<[route: string, params: object | undefined, title: string]>([
  ['Matches', {label: 'CS2 Match History'}, 'CS2 Match History'],
  ['TeamMembers', {team: {name: 'Paper TIGERS'}, tournamentTeam: {name: 'other'}}, 'Paper TIGERS'],
  ['TeamMembers', {tournamentTeam: {name: 'Tigers'}}, 'Tigers'],
  ['TeamMembers', {label: 'Roster', team: {name: 'Tigers'}}, 'Roster'],
  ['SeeAllSearchResults', {type: 'organizer'}, 'Organizers'],
  ['SeeAllSearchResults', {type: 'constructor'}, ''],
  ['TeamPlayersSelection', {mode: 'captain'}, 'Captain'],
  ['ConnectedAccounts', undefined, 'Connected accounts'],
  ['SettingsSound', {label: ''}, 'Match found'],
  ['Hub', undefined, ''],
])('the header of %s with the params %j shows "%s"', (route, params, title) => {
  renderInApp(<StackHeader {...props(route, params)} />);
  // Without a title, there must be no empty heading, because screen readers would announce it.
  const headings = screen.queryAllByRole('header').map(({props: {children}}) => children);
  // Comparing the whole list also rules out a second heading.
  expect(headings).toEqual(title ? [title] : []);
  expect(screen.getByRole('button', {name: 'Back'})).toBeTruthy();
});

test('fits two lines of a title into the header at any text size', () => {
  renderInApp(
    <ThemeProvider theme={getThemeForLocale('th')}>
      <StackHeader {...props('ConnectedAccounts')} />
    </ThemeProvider>,
  );
  // Two lines at the largest allowed text size must stay below this height. For example, a line
  // height of 24 with a multiplier of 1.3 needs 62.4, which fits.
  const heightOfBar = 64;
  const {style, maxFontSizeMultiplier} = screen.getByRole('header').props;
  expect(2 * StyleSheet.flatten(style).lineHeight * maxFontSizeMultiplier).toBeLessThan(
    heightOfBar,
  );
});

test('prefers the header options that a screen has set', () => {
  const options = {
    headerTitle: 'As IT stands',
    // Replaces the back button with nothing, which is why no button may be found below.
    headerLeft: () => null,
    headerRight: () => <Text>right</Text>,
  };
  renderInApp(<StackHeader {...props('Matches', {label: 'x'}, options)} />);
  expect(screen.getByRole('header')).toHaveTextContent('As IT stands');
  expect(screen.getByText('right')).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
});

test('goes back inside a nested stack before leaving it', () => {
  const Outer = createNativeStackNavigator();
  const Inner = createNativeStackNavigator();
  // Creates a screen whose text navigates to `target` when pressed. Without a target, a press does
  // nothing.
  const link = (name: string, target?: string) => () => {
    const navigation = useNavigation<NavigationProp<Record<string, undefined>>>();
    return <Text onPress={() => target && navigation.navigate(target)}>{name}</Text>;
  };
  // The inner stack hides its own header, so the back button of the outer header has to serve both
  // stacks.
  const Catalogue = () => (
    <Inner.Navigator screenOptions={{headerShown: false}}>
      <Inner.Screen name="Index" component={link('index', 'Demo')} />
      <Inner.Screen name="Demo" component={link('demo')} />
    </Inner.Navigator>
  );
  renderInApp(
    <Outer.Navigator screenOptions={{header: StackHeader}}>
      <Outer.Screen name="Menu" component={link('menu', 'Storybook')} />
      <Outer.Screen name="Storybook" component={Catalogue} />
    </Outer.Navigator>,
  );
  // Screens lower in a stack can stay mounted with their headers, so the last match is the button
  // of the top screen.
  const back = () => fireEvent.press(screen.getAllByRole('button', {name: 'Back'}).at(-1) as never);
  fireEvent.press(screen.getByText('menu'));
  fireEvent.press(screen.getByText('index'));
  back();
  // The first press removes "Demo" from the inner stack and keeps the outer screen. The second
  // press finds the inner stack at its first screen, so it leaves "Storybook".
  expect(screen.queryByText('demo')).toBeNull();
  expect(screen.getByText('index')).toBeOnTheScreen();
  back();
  expect(screen.queryByText('index')).toBeNull();
});

/**
 * The count is stored under the player's guid plus `_user`, so the guid and the key of the entity
 * must match.
 */
const unread = (count: number) =>
  ({
    session: {guid: 'me'},
    activityRecipients: {entities: {me_user: {count}}, requests: {}},
  }) as unknown as Partial<RootState>;

// 9 is the last count that the badge shows in full. From 10 on it shows "9+", while the label
// keeps the exact number. With 0, both leave the number out.
test.each([
  [0, '', 'Notifications'],
  [9, '9', 'Notifications, 9'],
  [10, '9+', 'Notifications, 10'],
])('shows %d unread activities as "%s" in the header of the home tab', (count, badge, label) => {
  renderInApp(<TabHeader {...props('Home')} />, {state: unread(count)});
  expect(screen.getAllByRole('button').map(button => button.props.accessibilityLabel)).toEqual([
    'Search',
    label,
  ]);
  // Screen readers skip the badge, because the button's label contains the number.
  const badges = [false, true].map(
    includeHiddenElements => screen.queryByText(/^\d/, {includeHiddenElements})?.props.children,
  );
  // The first query skips hidden elements and must find nothing. The second includes them and must
  // find the badge, or nothing if the count is 0.
  expect(badges.map(text => String(text ?? ''))).toEqual(['', badge]);
});
