import {Fragment, type ReactNode} from 'react';
import {View} from 'react-native';
import {MutedText, Row} from '#/tournaments/joining/layout';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import Divider from '#/ui/surfaces/Divider';
import Heading from '#/ui/text/Heading';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, theme, white} from '#/ui/theme/tokens';
import {SpaceBetweenRow} from '../sharedComponents';

const SectionBody = styled.View`
  gap: ${space.m};
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

/** Moves a button below the title if there isn't enough room beside it. */
const SectionHeader = styled(SpaceBetweenRow)`
  flex-wrap: wrap;
  min-height: ${sizing(10)}px;
  padding: 0 ${SCREEN_PADDING}px;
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
    <SectionHeader>
      <Heading size={5}>{title}</Heading>
      {endSlot}
    </SectionHeader>
    <SectionBody>{children}</SectionBody>
  </View>
);

export const OverviewBox = styled.View`
  border: 1px solid ${theme.alt1};
  border-radius: ${space.xs};
`;

const TableRow = styled(SpaceBetweenRow)`
  padding: ${space.mc} ${space.m};
`;

/** Shows a bordered table. Each row has a bold title and a value at its end. */
export const Table = ({rows}: {rows: readonly (readonly [ReactNode, ReactNode])[]}) => (
  <OverviewBox>
    {rows.map(([title, value], index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: rows have no ID and keep their order
      <Fragment key={index}>
        {index > 0 && <Divider />}
        <TableRow>
          <Text weight="bold">{title}</Text>
          {value}
        </TableRow>
      </Fragment>
    ))}
  </OverviewBox>
);

type InfoProps = {title: string; icon?: ReactNode; children: ReactNode};

/** Shows a bold title above a value, which can be a string or an element. */
export const Info = ({title, icon, children}: InfoProps) => (
  <Row style={{gap: sizing(4)}}>
    {icon}
    <View style={{flex: 1}}>
      <Text weight="bold">{title}</Text>
      {renderTextOrElement(children, text => (
        <MutedText>{text}</MutedText>
      ))}
    </View>
  </Row>
);

export const InfoIcon = ({source}: {source: AssetImage}) => (
  <Icon source={source} size={sizing(6)} color={white.mediumEmphasis(themeProps)} />
);
