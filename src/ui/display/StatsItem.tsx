/*
 * Shows a statistic as up to three lines of text with an optional accessory beside them, all
 * within the press area of a card. Strings are wrapped in their default text style here, before
 * `TextBlock` receives them, so each line can be a string or an element independently of the
 * others.
 */
import type {ReactNode} from 'react';
import type {GestureResponderEvent, StyleProp, ViewStyle} from 'react-native';
import Card from '#/ui/surfaces/Card';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import Overline from '#/ui/text/Overline';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import TextBlock, {Subtitle, Title} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {inset} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  padding: ${inset.s};
`;
/**
 * Takes the width that the accessory leaves free, which pushes the accessory to the end of the
 * row.
 */
const Texts = styled.View`
  flex: 1;
`;

type Props = {
  /**
   * In `overline`, `title` and `subtitle`, strings get a default style. Elements are rendered
   * unchanged.
   */
  overline?: ReactNode;
  title?: ReactNode;
  subtitle?: ReactNode;
  rightAccessory?: ReactNode;
  /**
   * Goes to the `CardActionArea`, whereas `style` and `testID` go to the `Card` around it.
   */
  onPress?: (event: GestureResponderEvent) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** A card that shows one statistic, such as a player's rating. */
export default function StatsItem({
  overline,
  title,
  subtitle,
  rightAccessory,
  onPress,
  style,
  testID,
}: Props) {
  return (
    <Card elevated style={style} testID={testID}>
      <CardActionArea onPress={onPress}>
        <Row>
          <Texts>
            <TextBlock
              overline={renderTextOrElement(overline, text => <Overline>{text}</Overline>)}
              title={renderTextOrElement(title, text => <Title>{text}</Title>)}
              subtitle={renderTextOrElement(subtitle, text => <Subtitle>{text}</Subtitle>)}
            />
          </Texts>
          {rightAccessory}
        </Row>
      </CardActionArea>
    </Card>
  );
}
