import type {GestureResponderEvent, StyleProp, ViewStyle} from 'react-native';
import Button from '#/ui/buttons/Button';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space, stack, white} from '#/ui/theme/tokens';

const Column = styled.View`
  align-items: center;
  padding: ${space.xl} ${space.m};
`;
const Title = styled(Heading)<{$isAlone: boolean}>`
  margin: ${({$isAlone}) => ($isAlone ? 0 : stack.xs)};
  text-align: center;
`;
const Description = styled(Text)`
  color: ${white.mediumEmphasis};
  text-align: center;
`;
const Buttons = styled.View`
  flex-flow: row wrap;
  justify-content: center;
  gap: ${space.s};
  margin-top: ${space.l};
`;

type ButtonRecord = {
  title: string;
  onPress?: (event: GestureResponderEvent) => void;
  disabled?: boolean;
};

type Props = {
  title?: string;
  description?: string;
  primaryButton?: ButtonRecord;
  secondaryButton?: ButtonRecord;
  style?: StyleProp<ViewStyle>;
};

/** Shown instead of a list or section that has no content. */
export default function EmptyState({
  title,
  description,
  primaryButton,
  secondaryButton,
  style,
}: Props) {
  return (
    <Column style={style}>
      {title && (
        <Title size={5} $isAlone={!description}>
          {title}
        </Title>
      )}
      {description && <Description size="large">{description}</Description>}
      {(primaryButton || secondaryButton) && (
        <Buttons>
          {secondaryButton && (
            <Button
              variant="filled"
              color="alternative"
              disabled={secondaryButton.disabled}
              onPress={secondaryButton.onPress}
            >
              {secondaryButton.title}
            </Button>
          )}
          {primaryButton && (
            <Button
              variant="filled"
              disabled={primaryButton.disabled}
              onPress={primaryButton.onPress}
            >
              {primaryButton.title}
            </Button>
          )}
        </Buttons>
      )}
    </Column>
  );
}
