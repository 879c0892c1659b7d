/*
 * Renders a pressable card for one tournament, with its start, texts, prizes and number of
 * players. Apart from the game, which is looked up in the store for analytics, all data comes in
 * through props, and a part whose data is missing is left out. Pressing the card tracks the event
 * and then opens the tournament's screen.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectGame} from '#/tournaments/data/championship/selectors';
import {formatTournamentStartDate} from '#/tournaments/data/championship/startDate';
import {Row} from '#/tournaments/joining/layout';
import {appIcons} from '#/ui/media/appIcons';
import Card from '#/ui/surfaces/Card';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import Overline from '#/ui/text/Overline';
import TextBlock from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {AmountWithIcon} from '../sharedComponents';

const Content = styled.View`
  gap: ${space.s};
  padding: ${space.m};
`;

type Props = {
  id: string;
  title?: string;
  titleDetail?: string;
  subtitle?: string;
  /** The start in milliseconds since the epoch. */
  startTime?: number;
  status?: string;
  prizes?: readonly {type?: string; amount?: number}[] | null;
  joinedPlayers?: number | null;
  maxPlayers?: number | null;
};

/**
 * Several prizes are shown as a count, whatever their types. A single prize is shown only if it
 * consists of points, with a missing amount as 0. Otherwise nothing is rendered.
 */
function PrizeBlock({prizes}: Pick<Props, 'prizes'>) {
  const {formatMessage, formatNumber} = useIntl();
  if (prizes && prizes.length > 1)
    return (
      <AmountWithIcon icon={appIcons.icon_gift}>
        {formatMessage(sharedMessages.xPrizes, {value: prizes.length})}
      </AmountWithIcon>
    );
  return prizes?.[0]?.type === 'points' ? (
    <AmountWithIcon>{formatNumber(prizes[0].amount ?? 0)}</AmountWithIcon>
  ) : null;
}

/**
 * The props that aren't destructured here, which are the title, its detail and the subtitle, go on
 * to `TextBlock`. A new prop must be destructured too unless it is meant for that component.
 */
export function TournamentItem({
  id,
  startTime,
  status,
  prizes,
  joinedPlayers,
  maxPlayers,
  ...textProps
}: Props) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const game = useAppSelector(state => selectGame(state, {championshipId: id}));
  const joinedCount = joinedPlayers ?? 0;
  // Without the check for more than 0 players, a tournament with 0 of 0 players would be shown as
  // full. With 8 of 8 it is full, and with 5 of 8 the card shows `5/8`.
  const isFull = joinedCount > 0 && joinedCount === maxPlayers;

  function openTournament() {
    mixpanelService.track(EVENTS.UPCOMING_TOURNAMENT_OPEN, {
      entity_type: 'championship',
      entity_id: id,
      game,
    });
    navigation.navigate('Championship', {id});
  }

  // A start time of 0 counts as missing. The maximum is tested by its type instead, so 0 is still
  // shown while null and undefined hide the player count.
  return (
    <Card elevated>
      <CardActionArea onPress={openTournament}>
        <Content>
          {startTime ? (
            <Overline>{formatTournamentStartDate({time: startTime, status})}</Overline>
          ) : null}
          <TextBlock size="large" {...textProps} />
          <Row style={{gap: sizing(4)}}>
            <PrizeBlock prizes={prizes} />
            {typeof maxPlayers === 'number' && (
              <AmountWithIcon icon={appIcons.icon_solo} color={white.full(themeProps)}>
                {isFull ? formatMessage(sharedMessages.full) : `${joinedCount}/${maxPlayers}`}
              </AmountWithIcon>
            )}
          </Row>
        </Content>
      </CardActionArea>
    </Card>
  );
}
