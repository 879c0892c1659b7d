import {Fragment, type ReactNode} from 'react';
import {View} from 'react-native';
import {Muted, Row} from '#/tournaments/joining/layout';
import {EDGE} from '#/ui/loaded/edges';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import Divider from '#/ui/surfaces/Divider';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import {textSlot} from '#/ui/text/textSlot';
import styled, {themed} from '#/ui/theme/styled';
import {sizing, space, theme, white} from '#/ui/theme/tokens';
import {Spread} from '../parts';

const Body = styled.View`
  gap: ${space.m};
  padding: ${space.s} ${EDGE}px;
`;

/** What has no room beside a large title stands below it. */
const Top = styled(Spread)`
  flex-wrap: wrap;
  min-height: ${sizing(10)}px;
  padding: 0 ${EDGE}px;
  margin-top: ${space.m};
`;

export const Section = ({
  title,
  endSlot,
  children,
}: {
  title: string;
  endSlot?: ReactNode;
  children: ReactNode;
}) => (
  <View>
    <Top>
      <Heading size={5}>{title}</Heading>
      {endSlot}
    </Top>
    <Body>{children}</Body>
  </View>
);

export const Box = styled.View`
  border: 1px solid ${theme.alt1};
  border-radius: ${space.xs};
`;

const TableLine = styled(Spread)`
  padding: ${space.mc} ${space.m};
`;

/** Bordered lines, each with a bold title and a value at its end. */
export const Table = ({lines}: {lines: readonly (readonly [ReactNode, ReactNode])[]}) => (
  <Box>
    {lines.map(([title, value], index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
      <Fragment key={index}>
        {index > 0 && <Divider />}
        <TableLine>
          <Text weight="bold">{title}</Text>
          {value}
        </TableLine>
      </Fragment>
    ))}
  </Box>
);

type InfoProps = {title: string; icon?: ReactNode; children: ReactNode};

/** A bold title over its value, which is a text or an element. */
export const Info = ({title, icon, children}: InfoProps) => (
  <Row style={{gap: sizing(4)}}>
    {icon}
    <View style={{flex: 1}}>
      <Text weight="bold">{title}</Text>
      {textSlot(children, text => (
        <Muted>{text}</Muted>
      ))}
    </View>
  </Row>
);

export const InfoIcon = ({source}: {source: AssetImage}) => (
  <Icon source={source} size={sizing(6)} color={white.mediumEmphasis(themed)} />
);
