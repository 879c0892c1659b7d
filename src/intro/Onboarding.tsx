/*
 * Shows a horizontal carousel of introduction slides with dots and a button below it. Scrolling is
 * the single source of truth: the scroll handler turns the offset into a fractional position,
 * which scales the slides, and into a rounded index, which selects the dot and the button text.
 * The button only scrolls the carousel or, on the last slide, opens the login screen. Swipes and
 * presses therefore take the same path and can't disagree about the current slide.
 */
import {type NavigationProp, useNavigation} from '@react-navigation/native';
import {useRef, useState} from 'react';
import {
  Image,
  Platform,
  type ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import {runOnJS} from 'react-native-worklets';
import Button from '#/ui/buttons/Button';
import {getLabelProps} from '#/ui/controls/getLabelProps';
import {landing1, landing2, landing3, landing4} from '#/ui/media/landingImages';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import {Title} from '#/ui/text/TextBlock';
import {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';

/**
 * The titles also serve as React keys for the slides and the dots, so they must be unique. The
 * last index and the number of dots follow from this list, so adding a slide needs no other
 * change.
 */
const SLIDES = [
  {
    title: 'COMPETE IN TOURNAMENTS',
    description: 'Join tournaments with prizes, or set up one for your friends.',
    image: landing1,
  },
  {
    title: 'PLAY WITH COMMUNITIES',
    description: 'Join a community or start one, with its own rules and maps.',
    image: landing2,
  },
  {
    title: 'TRACK YOUR STATS',
    description: 'See your statistics and follow your progress.',
    image: landing3,
  },
  {
    title: 'PLAY BETTER GAMES',
    description: 'Find players of your level quickly.',
    image: landing4,
  },
];

const LAST_INDEX = SLIDES.length - 1;
/**
 * The scale of a slide that is a whole page or more away from the current position. The slide in
 * front has a scale of 1.
 */
const INACTIVE_SCALE = 0.95;

/** The slides have only English texts, so arrange them from left to right in every language. */
const leftToRightProps =
  Platform.OS === 'web'
    ? {dir: 'ltr', style: {flex: 1}}
    : {style: {flex: 1, direction: 'ltr' as const}};

interface SlideProps {
  slide: (typeof SLIDES)[number];
  index: number;
  /** The carousel's scroll position. For example, 0.5 is halfway between the first two slides. */
  position: SharedValue<number>;
}

function Slide({slide: {title, description, image}, index, position}: SlideProps) {
  // Each slide is as wide as the window. The carousel divides its offset by the same width, so one
  // page equals one index.
  const {width} = useWindowDimensions();
  const style = useAnimatedStyle(() => {
    // The distance is capped at 1, so farther slides don't shrink below the inactive scale. At
    // position 0.25, slide 0 gets 1 - 0.25 * 0.05 = 0.9875, slide 1 gets 1 - 0.75 * 0.05 = 0.9625,
    // and slide 3 stays at 0.95.
    const distance = Math.min(Math.abs(position.get() - index), 1);
    return {transform: [{scale: 1 - distance * (1 - INACTIVE_SCALE)}]};
  });
  return (
    <Animated.View style={[{width}, styles.slide, style]}>
      <Image
        source={image}
        resizeMode="contain"
        accessible={false}
        style={[styles.image, {width}]}
      />
      {/* A larger font would break the longest word, because it already fills the line. */}
      <Heading size={3} maxFontSizeMultiplier={1} style={styles.title}>
        {title}
      </Heading>
      <Title style={styles.centered}>{description}</Title>
    </Animated.View>
  );
}

/** Introduces the app on four slides, and then opens the login screen. */
export function Onboarding() {
  const {width} = useWindowDimensions();
  const [index, setIndex] = useState(0);
  const carousel = useRef<ScrollView>(null);
  // A shared value lets the slides follow each scroll event without rendering React again. The
  // `index` state changes only when another slide becomes the nearest one.
  const position = useSharedValue(0);
  const navigation = useNavigation<NavigationProp<{Login: undefined}>>();

  const handleScroll = useAnimatedScrollHandler(({contentOffset}) => {
    position.set(contentOffset.x / width);
    // The handler runs as a worklet, so the React state must be set through `runOnJS`. With a
    // width of 400, an offset of 260 is 0.65 pages and rounds to index 1. The limits matter if the
    // carousel bounces past an end: an offset of -240 would round to -1, but gives 0.
    runOnJS(setIndex)(Math.min(LAST_INDEX, Math.max(0, Math.round(contentOffset.x / width))));
  });

  // Doesn't set the index itself. The scroll that it starts reports its offsets to `handleScroll`,
  // which updates the index on the way.
  const handleNext = () => {
    if (index === LAST_INDEX) navigation.navigate('Login');
    else carousel.current?.scrollTo({x: (index + 1) * width});
  };

  return (
    <OptimizedSafeAreaView style={styles.page}>
      <View {...leftToRightProps}>
        <Animated.ScrollView
          ref={carousel as never}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          onScroll={handleScroll}
          scrollEventThrottle={16}
        >
          {SLIDES.map((slide, i) => (
            <Slide key={slide.title} slide={slide} index={i} position={position} />
          ))}
        </Animated.ScrollView>
        <View style={styles.dots} {...getLabelProps(`${index + 1} / ${SLIDES.length}`)}>
          {SLIDES.map(({title}, i) => (
            <View
              key={title}
              style={[
                styles.dot,
                {
                  backgroundColor:
                    i === index ? white.full(themeProps) : white.lowEmphasis(themeProps),
                },
              ]}
            />
          ))}
        </View>
        <Button variant="filled" onPress={handleNext} style={styles.button}>
          {index === LAST_INDEX ? 'LOGIN' : 'NEXT'}
        </Button>
      </View>
    </OptimizedSafeAreaView>
  );
}

/**
 * A slide fills the height of the carousel, which is why its image has to be able to shrink when
 * the texts need more room.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  slide: {
    height: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizing(4),
    padding: sizing(4),
  },
  // The image shrinks if the phone is small or the player uses large fonts.
  image: {height: 300, flexShrink: 1},
  title: {alignSelf: 'stretch', textAlign: 'center'},
  centered: {textAlign: 'center'},
  dots: {flexDirection: 'row', justifyContent: 'center', padding: sizing(4)},
  dot: {width: sizing(4), height: sizing(3), borderRadius: sizing(1), marginHorizontal: sizing(2)},
  button: {margin: sizing(4)},
});
