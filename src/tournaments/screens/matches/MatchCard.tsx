/*
 * Draws a match between sides as a card, together with placeholders of the same shape for loading
 * lists. The card knows nothing about match states: the caller translates them into an overline, a
 * winner and a status label. These props decide whether each side shows a result, whether one
 * label stands for the whole match, or neither.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Row} from '#/tournaments/joining/layout';
import {PlaceholderBar, PlaceholderCircle} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Card from '#/ui/surfaces/Card';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import styled, {themeProps} from '#/ui/theme/styled';
import {premium, sizing, space, white} from '#/ui/theme/tokens';
import {ParticipantName, SpaceBetweenRow} from '../sharedComponents';

const MatchCardSurface = styled(Card).attrs({elevated: true})`
  margin: 0 ${SCREEN_PADDING}px ${space.s};
`;

const Content = styled.View`
  gap: ${space.s};
  padding: ${space.mc} ${space.m};
`;

export interface MatchCardSide {
  /**
   * Identifies the side as a React key and is compared with `winner`, so it must be unique within
   * the card.
   */
  key: string;
  name?: string;
  avatar?: string;
  /**
   * Optional even for a finished match. A score of 0 counts as a score and is shown.
   */
  score?: number;
}

type Props = {
  overline?: ReactNode;
  sides: readonly MatchCardSide[];
  /** The `key` of the winning side. Without a winner, no results are shown. */
  winner?: string;
  /** Replaces the results, for example with "VS". */
  statusLabel?: string;
  onPress?: () => void;
};

/**
 * With a winner and scores of 2 and 0, the sides show "2" and "0". Without scores, they show the
 * letters for win and loss instead. A `statusLabel` hides both, even if there is a winner.
 */
export function MatchCard({overline, sides, winner, statusLabel, onPress}: Props) {
  const {formatMessage} = useIntl();
  return (
    <MatchCardSurface>
      <CardActionArea onPress={onPress}>
        <Content>
          {renderTextOrElement(overline, text => (
            <Overline>{text}</Overline>
          ))}
          <Row>
            <View style={{flex: 1}}>
              {sides.map(({key, name, avatar, score}) => (
                <SpaceBetweenRow key={key}>
                  <ParticipantName name={name} avatar={avatar} />
                  {winner && !statusLabel && (
                    <Heading
                      size={6}
                      style={{
                        color: (key === winner ? premium.enabled : white.lowEmphasis)(themeProps),
                      }}
                    >
                      {score ??
                        formatMessage(
                          key === winner ? sharedMessages.winLetter : sharedMessages.lossLetter,
                        )}
                    </Heading>
                  )}
                </SpaceBetweenRow>
              ))}
            </View>
            {statusLabel && <Heading size={6}>{statusLabel}</Heading>}
          </Row>
        </Content>
      </CardActionArea>
    </MatchCardSurface>
  );
}

/**
 * A single element can be used twice in each card, because React elements are immutable.
 */
const placeholderSide = (
  <Row>
    <PlaceholderCircle $size={sizing(6)} />
    <PlaceholderBar $width="65%" />
  </Row>
);

/**
 * Reuses the surface and padding of the real card, so the layout shifts little when matches
 * replace the placeholders.
 */
export const MatchPlaceholders = () => (
  <View aria-busy testID="placeholder">
    {[1, 2, 3].map(key => (
      <MatchCardSurface key={key}>
        <Content>
          <PlaceholderBar $width="40%" style={{height: sizing(3)}} />
          {placeholderSide}
          {placeholderSide}
        </Content>
      </MatchCardSurface>
    ))}
  </View>
);
