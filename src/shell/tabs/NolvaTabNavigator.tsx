/*
 * Implements a bottom tab navigator on React Navigation's tab router. The router's state drives
 * the view: its index decides which screen slides into place, which tab is marked as selected and
 * where the indicator stands, and a press changes that index through a dispatched jump. All routes
 * are mounted together, and three contexts tell a screen's content whether it is in front, may
 * render lists and may load pictures. Timers release the lists of unopened tabs one after another,
 * while pictures wait until the tab is first opened.
 */
import {
  createNavigatorFactory,
  type DefaultNavigatorOptions,
  type NavigationProp,
  type ParamListBase,
  TabActions,
  type TabNavigationState,
  TabRouter,
  type TabRouterOptions,
  type TypedNavigator,
  useNavigationBuilder,
} from '@react-navigation/native';
import {type ReactNode, startTransition, useEffect, useState} from 'react';
import {useIntl} from 'react-intl';
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import type {RootState} from '#/app/rootReducer';
import {useAppSelector} from '#/core/store/hooks';
import {TAB_ITEM_HEIGHT} from '#/navigation/barHeights';
import {layoutDirection} from '#/platform/layoutDirection';
import {
  CanLoadPicturesContext,
  CanRenderListsContext,
  IsInFrontContext,
} from '#/ui/async/tabContexts';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
import {getHiddenProps} from '#/ui/controls/getHiddenProps';
import {TabErrorBoundary} from './TabErrorBoundary';
import {getIndicatorOffset, getTabScreenPosition, INDICATOR_WIDTH_RATIO} from './tabGeometry';

/** Unopened tabs render their lists after this delay, so that the first tab appears sooner. */
const PRELOAD_DELAY_MS = 3000;
/** The time between the lists of two tabs. Rendering all at once would freeze a slow phone. */
const PRELOAD_INTERVAL_MS = 1000;

/**
 * Shared by the screens and the indicator, so that they move in step.
 */
const TIMING = {duration: 150, easing: Easing.in(Easing.ease)};

interface TabOptions {
  tabBarIcon?: (props: {color: string; focused: boolean}) => ReactNode;
  /** The tab's name for screen readers. */
  title?: string;
  /** Selects the number in the badge of the tab's icon. */
  selectCount?: (state: RootState) => number;
}

interface TabEvents {
  tabPress: {data: undefined; canPreventDefault: true};
  [event: string]: {data: undefined; canPreventDefault: true};
}

/**
 * The navigator falls back to black and gray if the tint colors are missing.
 */
interface TabBarOptions {
  activeTintColor?: string;
  inactiveTintColor?: string;
  style?: StyleProp<ViewStyle>;
}

type Props = DefaultNavigatorOptions<
  ParamListBase,
  string | undefined,
  TabNavigationState<ParamListBase>,
  TabOptions,
  TabEvents,
  unknown
> &
  TabRouterOptions & {tabBarOptions?: TabBarOptions};

/** The screen of one tab. All tabs stay mounted, but only the focused one is visible and usable. */
function AnimatedScreen({
  index,
  focusedIndex,
  children,
}: {
  index: number;
  focusedIndex: number;
  children: ReactNode;
}) {
  const {width} = useWindowDimensions();
  const {offset, opacity} = getTabScreenPosition(index, focusedIndex, width);
  // `offset` and `opacity` are where the animation ends. When the focus or the window's width
  // changes them, `withTiming` moves the screen there from its current position.
  const style = useAnimatedStyle(
    () => ({
      opacity: withTiming(opacity, TIMING),
      transform: [{translateX: withTiming(offset, TIMING)}],
    }),
    [offset, opacity],
  );
  const isFocused = index === focusedIndex;
  const [wasOpened, setWasOpened] = useState(isFocused);
  // Setting state during rendering makes React render this component again before its children, so
  // a newly focused tab has its lists and pictures allowed from the start. The flag never returns
  // to false, so the tab keeps both after losing focus.
  if (isFocused && !wasOpened) setWasOpened(true);
  const [isPreloaded, setIsPreloaded] = useState(false);
  useEffect(() => {
    // The tab with index 0 waits 3000 ms, and the one with index 2 waits 3000 + 2 * 1000 = 5000
    // ms. The transition lets React interrupt the rendering of the lists for urgent updates, such
    // as a press.
    const timer = setTimeout(
      () => startTransition(() => setIsPreloaded(true)),
      PRELOAD_DELAY_MS + index * PRELOAD_INTERVAL_MS,
    );
    return () => clearTimeout(timer);
  }, [index]);
  // The screens all fill the same area, so the unfocused ones have to give up touches and be
  // hidden from screen readers as well as from view.
  return (
    <Animated.View
      collapsable={false}
      style={[StyleSheet.absoluteFill, style, {pointerEvents: isFocused ? 'auto' : 'none'}]}
      {...getHiddenProps(!isFocused)}
      testID={isFocused ? undefined : 'coveredTab'}
      accessibilityElementsHidden={!isFocused}
      importantForAccessibility={isFocused ? 'auto' : 'no-hide-descendants'}
    >
      <IsInFrontContext value={isFocused}>
        <CanRenderListsContext value={wasOpened || isPreloaded}>
          <CanLoadPicturesContext value={wasOpened}>{children}</CanLoadPicturesContext>
        </CanRenderListsContext>
      </IsInFrontContext>
    </Animated.View>
  );
}

type TabProps = Pick<PressableProps, 'testID' | 'onPress' | 'style' | 'children'> & {
  title: string;
  selectCount?: TabOptions['selectCount'];
  isFocused: boolean;
};

/**
 * The count selected here serves the accessibility label only; the visible badge is part of the
 * icon in `children`. With a title of "Chats", a count of 3 gives "Chats, 3", while 0 or undefined
 * gives just "Chats".
 */
function Tab({title, selectCount, isFocused, ...props}: TabProps) {
  const {formatNumber} = useIntl();
  const count = useAppSelector(state => selectCount?.(state));
  return (
    <Pressable
      {...props}
      {...getAccessibilityProps('tab', {selected: isFocused})}
      accessibilityLabel={count ? `${title}, ${formatNumber(count)}` : title}
    />
  );
}

/**
 * `position` is animated as a tab index, not in pixels, and passes through fractions on the way.
 * The style multiplies nothing itself but hands index and item width to `getIndicatorOffset`, so a
 * rotated screen gets a new offset without a new index.
 */
function Indicator({index, count, color}: {index: number; count: number; color?: string}) {
  const {width} = useWindowDimensions();
  const itemWidth = width / count;
  const position = useSharedValue(0);
  useEffect(() => {
    position.set(withTiming(index, TIMING));
  }, [index, position]);
  // Read outside the worklet, so that the worklet captures a plain boolean, which can also be
  // listed as a dependency.
  const {isRightToLeft} = layoutDirection;
  const style = useAnimatedStyle(
    () => ({
      transform: [{translateX: getIndicatorOffset(position.get(), itemWidth, isRightToLeft)}],
    }),
    [itemWidth, isRightToLeft, position],
  );
  return (
    <Animated.View
      style={[
        styles.indicator,
        {width: itemWidth * INDICATOR_WIDTH_RATIO, backgroundColor: color},
        style,
      ]}
    />
  );
}

/** The app's bottom tabs. The screens slide on the UI thread, and hidden tabs keep their state. */
function NolvaTabNavigator({initialRouteName, children, screenOptions, tabBarOptions = {}}: Props) {
  // `state` holds the routes and the focused index, and `descriptors` holds the options and render
  // function of each route by its key.
  const {state, navigation, descriptors, NavigationContent} = useNavigationBuilder<
    TabNavigationState<ParamListBase>,
    TabRouterOptions,
    Record<string, () => void>,
    TabOptions,
    TabEvents
  >(TabRouter, {children, screenOptions, initialRouteName});
  const {bottom} = useSafeAreaInsets();
  const {activeTintColor = 'black', inactiveTintColor = 'gray', style} = tabBarOptions;

  const handlePress = (route: {key: string; name: string}) => {
    navigation.emit({type: 'tabPress', target: route.key, canPreventDefault: true});
    // The key in `target` addresses the jump to this navigator's own state, so that no nested or
    // parent navigator handles it.
    navigation.dispatch({...TabActions.jumpTo(route.name), target: state.key});
  };

  return (
    <NavigationContent>
      <View style={styles.screens}>
        {state.routes.map((route, index) => (
          <AnimatedScreen key={route.key} index={index} focusedIndex={state.index}>
            <TabErrorBoundary>{descriptors[route.key]?.render()}</TabErrorBoundary>
          </AnimatedScreen>
        ))}
      </View>
      <View style={[styles.bar, style]} accessibilityRole="tablist">
        {state.routes.map((route, index) => {
          const focused = index === state.index;
          const options = descriptors[route.key]?.options;
          // The bottom inset is padding inside the item, so the touch area reaches the edge of the
          // screen while the icon stays above the inset.
          return (
            <Tab
              key={route.key}
              testID={`${route.name}-navItem`}
              title={options?.title ?? route.name}
              selectCount={options?.selectCount}
              isFocused={focused}
              onPress={() => handlePress(route)}
              style={[styles.item, {paddingBottom: bottom}]}
            >
              <View style={styles.icon}>
                {options?.tabBarIcon?.({
                  color: focused ? activeTintColor : inactiveTintColor,
                  focused,
                })}
              </View>
            </Tab>
          );
        })}
        <Indicator index={state.index} count={state.routes.length} color={activeTintColor} />
      </View>
    </NavigationContent>
  );
}

/**
 * `overflow: 'hidden'` clips screens that are moved sideways. The indicator is positioned
 * absolutely, so it takes no room from the items in the row. It starts at the inline start, which
 * is the right edge in right-to-left layouts, so its offset depends on the direction.
 */
const styles = StyleSheet.create({
  screens: {flex: 1, overflow: 'hidden'},
  bar: {flexDirection: 'row'},
  item: {flex: 1},
  icon: {height: TAB_ITEM_HEIGHT, alignItems: 'center', justifyContent: 'center'},
  indicator: {position: 'absolute', top: 0, insetInlineStart: 0, height: 2},
});

/**
 * Ties the param list to the types that React Navigation derives for the navigator, such as a
 * navigation prop for each tab name.
 */
interface TabTypes<Tabs extends ParamListBase> {
  ParamList: Tabs;
  NavigatorID: string | undefined;
  State: TabNavigationState<Tabs>;
  ScreenOptions: TabOptions;
  EventMap: TabEvents;
  NavigationList: {[Name in keyof Tabs]: NavigationProp<Tabs, Name>};
  Navigator: typeof NolvaTabNavigator;
}

/** Like React Navigation's `createBottomTabNavigator`, but with the app's own tab bar. */
export default function createTabNavigator<Tabs extends ParamListBase>() {
  // The factory can't infer `Tabs` from the component, so the cast adds the param list. It has no
  // effect at runtime.
  const create = createNavigatorFactory(NolvaTabNavigator);
  return create() as TypedNavigator<TabTypes<Tabs>, undefined>;
}
