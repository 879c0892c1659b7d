/*
 * Shows the button component in a grid for each section of a table. A section has a caption, an
 * optional variant and a list of rows; a row is a set of props, and it is rendered once for each
 * color. New combinations therefore need a change to the tables, and not to the component.
 */
import type {ComponentProps} from 'react';
import {ScrollView, View} from 'react-native';
import Button from '#/ui/buttons/Button';
import {navigationIcons} from '#/ui/media/systemIcons';
import {HORIZONTAL_SCROLL_PROPS} from '#/ui/surfaces/horizontalScroll';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, sizing, theme} from '#/ui/theme/tokens';

type ButtonProps = ComponentProps<typeof Button>;

const {menu} = navigationIcons;

/**
 * `undefined` leaves the color to the button's own default. React needs a key for it all the same,
 * so the component uses 'primary' there.
 */
const COLORS = [undefined, 'alert', 'alternative', 'premium'] as const;
const STATES: Partial<ButtonProps>[] = [{}, {isLoading: true}, {disabled: true}];
const ICON = {icon: menu, accessibilityLabel: 'Menu'};
/**
 * Each entry is merged over `ICON`, so all six rows have the icon and its label. For example,
 * `{iconSize: 'small'}` becomes the menu icon with the label 'Menu' and the small size. With four
 * colors, each icon section shows 24 buttons.
 */
const ICONS: Partial<ButtonProps>[] = [
  {},
  {iconSize: 'small'},
  {iconVariant: 'square'},
  {iconVariant: 'square', iconSize: 'small'},
  {disabled: true},
  {iconVariant: 'square', disabled: true},
].map(props => ({...ICON, ...props}) as Partial<ButtonProps>);

/**
 * The variant is set for the whole section and is passed after the row's props, so a variant
 * inside a row would have no effect. Rows with `leftIcon` or `rightIcon` don't set `icon`, so
 * their buttons still show the text 'Button'.
 */
const SECTIONS: {
  caption: string;
  variant?: ButtonProps['variant'];
  rows: Partial<ButtonProps>[];
}[] = [
  {caption: 'Text buttons', rows: STATES},
  {caption: 'Outline Buttons', variant: 'outline', rows: STATES},
  {caption: 'Filled Buttons', variant: 'filled', rows: STATES},
  {
    caption: 'Filled Buttons with icons',
    variant: 'filled',
    rows: [{leftIcon: menu}, {rightIcon: menu}, {leftIcon: menu, rightIcon: menu, disabled: true}],
  },
  {caption: 'Icon', rows: ICONS},
  {caption: 'Outlined Icon', variant: 'outline', rows: ICONS},
  {caption: 'Filled Icon', variant: 'filled', rows: ICONS},
];

/**
 * Centers a whole section, and also each row within it together with its separator.
 */
const Section = styled.View`
  align-items: center;
`;
/** The row scrolls, because four buttons with icons are wider than a phone. */
const HorizontalScroll = styled.ScrollView.attrs({
  ...HORIZONTAL_SCROLL_PROPS,
  contentContainerStyle: {flexGrow: 1, justifyContent: 'center'},
})`
  align-self: stretch;
`;
const Caption = styled(Text)`
  padding: ${inset.m};
`;
const Row = styled.View`
  flex-direction: row;
`;
/**
 * Separates rows. It is drawn above each row except the first, so three rows have two lines.
 */
const Line = styled.View`
  width: 85%;
  height: 1px;
  border-radius: ${sizing(1)}px;
  background-color: ${theme.alt2};
`;

const doNothing = () => {};

export default function Buttons() {
  return (
    <ScrollView>
      {SECTIONS.map(({caption, variant, rows}) => (
        <Section key={caption}>
          <Caption>{caption}</Caption>
          <HorizontalScroll>
            <View>
              {rows.map((props, index) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change
                <Section key={index}>
                  {index > 0 && <Line />}
                  <Row>
                    {COLORS.map(color => (
                      <Button
                        key={color ?? 'primary'}
                        {...(props as ButtonProps)}
                        variant={variant}
                        color={color}
                        onPress={doNothing}
                        style={{margin: sizing(1)}}
                      >
                        {props.icon ? undefined : 'Button'}
                      </Button>
                    ))}
                  </Row>
                </Section>
              ))}
            </View>
          </HorizontalScroll>
        </Section>
      ))}
    </ScrollView>
  );
}
