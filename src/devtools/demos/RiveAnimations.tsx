/*
 * Plays one Rive animation at a time, picked from a row of tabs, and lets the user drive it with
 * controls that suit it. The selected name decides the source, the tab that is marked and the
 * controls above the animation. The handlers keep their value in React state and also send it to
 * the running animation through the shared `player` ref, by the name of an input.
 */
import Slider from '@react-native-community/slider';
import {type ReactNode, useRef, useState} from 'react';
import {Pressable, View} from 'react-native';
import {type AnimationPlayer, InteractiveAnimation} from '#/platform/InteractiveAnimation';
import Button from '#/ui/buttons/Button';
import SecondaryNav from '#/ui/tabs/SecondaryNav';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing} from '#/ui/theme/tokens';

/**
 * Metro resolves `require` at build time, so the paths must be literals and can't be put together
 * from the names.
 */
const ANIMATIONS = {
  'tree-demo': require('#/assets/animations/tree_demo.riv'),
  'rocket-demo': require('#/assets/animations/rocket_demo.riv'),
  'simple-tree': require('#/assets/animations/simple_tree_animation.riv'),
  'menu-icon': require('#/assets/animations/menu_icon.riv'),
  'rating-animation': require('#/assets/animations/rating_animation.riv'),
};
type Name = keyof typeof ANIMATIONS;

const MAX_STARS = 5;

const Row = styled.View`
  flex-direction: row;
  justify-content: center;
  gap: ${sizing(2)}px;
`;
const Screen = styled.View`
  gap: ${sizing(4)}px;
  padding: ${sizing(4)}px;
`;

export default function RiveAnimations() {
  const [name, setName] = useState<Name>('tree-demo');
  const [growth, setGrowth] = useState(0);
  const [isOpening, setOpening] = useState(true);
  const [rating, setRating] = useState(0);
  // The ref is null while no animation is mounted, hence the optional calls on it in the handlers.
  const player = useRef<AnimationPlayer>(null);

  const changeGrowth = (value: number) => {
    setGrowth(value);
    player.current?.setInput('input', value);
  };
  // `isOpening` is the value that the next press will send, not the last one sent: the first press
  // sends true, the second false.
  const toggleMenu = () => {
    player.current?.setInput('Hover/Press', isOpening);
    setOpening(!isOpening);
  };
  // Ratings outside 0 to 5 are dropped before the state changes. At 5, "More" asks for 6 and
  // nothing happens; at 0, "Less" asks for -1 with the same result.
  const rate = (stars: number) => {
    if (stars < 0 || stars > MAX_STARS) return;
    setRating(stars);
    player.current?.setInput('Number 1', stars);
  };

  // Names without an entry, such as "rocket-demo", look up `undefined`, which React renders as
  // nothing.
  const controls: Partial<Record<Name, ReactNode>> = {
    'tree-demo': (
      <Slider
        accessibilityLabel="Growth"
        minimumValue={0}
        maximumValue={100}
        minimumTrackTintColor={primary.enabled(themeProps)}
        thumbTintColor={primary.enabled(themeProps)}
        value={growth}
        onValueChange={changeGrowth}
      />
    ),
    'menu-icon': <Text>Tap on icon</Text>,
    'rating-animation': (
      <Row>
        <Button variant="filled" accessibilityLabel="Less" onPress={() => rate(rating - 1)}>
          -
        </Button>
        <Button variant="filled" accessibilityLabel="More" onPress={() => rate(rating + 1)}>
          +
        </Button>
      </Row>
    ),
  };
  // The `key` makes React unmount the old animation and mount a fresh one when the name changes,
  // instead of passing a new source to the one that is running.
  const animation = (
    // The animation must not capture touches that are meant for the button around it.
    <View pointerEvents="none">
      <InteractiveAnimation
        key={name}
        ref={player}
        source={ANIMATIONS[name]}
        style={{height: sizing(75)}}
      />
    </View>
  );
  return (
    <Screen>
      <SecondaryNav
        items={(Object.keys(ANIMATIONS) as Name[]).map(label => ({
          label,
          selected: label === name,
          onPress: () => setName(label),
        }))}
      />
      {controls[name]}
      {name === 'menu-icon' ? (
        <Pressable accessibilityRole="button" accessibilityLabel="Menu" onPress={toggleMenu}>
          {animation}
        </Pressable>
      ) : (
        animation
      )}
    </Screen>
  );
}
