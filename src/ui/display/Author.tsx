import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import {Avatar} from '#/ui/avatar/Avatar';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inline, sizing, space} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
`;
const TitleRow = styled(Row)`
  max-width: 100%;
`;
const Box = styled(Row)`
  padding: ${space.xs} 0;
`;
const Holder = styled.View`
  padding: ${inline.s};
`;
const Texts = styled.View`
  flex-shrink: 1;
  align-items: flex-start;
`;
const Name = styled(Text)`
  flex-shrink: 1;
  min-width: 0;
`;

type Props = {
  avatar?: string | null;
  /** Whether to show the verified icon after the title. */
  verified?: boolean;
  /** Strings get a default style. Elements are rendered unchanged. */
  title?: ReactNode;
  subtext?: ReactNode;
  /** The size of the avatar in px. */
  size?: number;
  style?: StyleProp<ViewStyle>;
};

/** An avatar with a name and an optional second line, e.g. above a post. */
export default function Author({avatar, verified, title, subtext, size, style}: Props) {
  return (
    <Box style={style}>
      <Holder>
        <Avatar src={avatar} size={size} />
      </Holder>
      <Texts>
        <TitleRow>
          {renderTextOrElement(title, text => (
            <Name size="large" weight="bold">
              {text}
            </Name>
          ))}
          {verified && (
            <Holder>
              <Icon source={appIcons.icon_verified} size={sizing(4)} />
            </Holder>
          )}
        </TitleRow>
        {subtext ? <SecondaryText>{subtext}</SecondaryText> : null}
      </Texts>
    </Box>
  );
}
