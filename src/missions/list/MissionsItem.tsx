/*
 * Draws a campaign as a card with its cover, organizer, name, time and reward. Pressing the card
 * opens the `Mission` screen with the campaign's ID. The game appears only if `showGame` is set,
 * as an icon on the cover and as a label in the subtitle.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {useNow} from '#/core/hooks/useNow';
import {useAppSelector} from '#/core/store/hooks';
import {parseDate} from '#/core/time/dates';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ListedCampaign} from '#/missions/data/campaigns/metadata';
import Tag from '#/ui/controls/Tag';
import {EndsStartsIn} from '#/ui/countdown/EndsStartsIn';
import {appIcons} from '#/ui/media/appIcons';
import {GameIcon, hasGameIcon} from '#/ui/media/GameIcon';
import {Icon} from '#/ui/media/Icon';
import {placeholderImages} from '#/ui/media/systemIcons';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Card from '#/ui/surfaces/Card';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import Text from '#/ui/text/Text';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space, theme} from '#/ui/theme/tokens';

const SpacedCard = styled(Card)`
  margin: ${space.s} 0;
`;
const Cover = styled.View`
  height: ${sizing(24)}px;
  background-color: ${theme.alt1};
`;
/**
 * Lies over the cover instead of taking up space in it. `inset-inline-end` follows the text
 * direction, so the tag moves to the left corner in right-to-left layouts.
 */
const GameTag = styled(Tag)`
  position: absolute;
  top: ${space.s};
  inset-inline-end: ${space.s};
`;
const CardBody = styled.View`
  gap: ${space.mc};
  padding: ${space.m};
`;
const RewardRow = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

type Props = {campaign: ListedCampaign; showGame?: boolean};

/** The card of a campaign in a list. */
export function MissionsItem({campaign, showGame = false}: Props) {
  const {formatMessage, formatNumber} = useIntl();
  const {navigate} = useNavigation();
  const {
    id,
    name,
    image,
    schedule,
    organizer,
    metadata: {reward},
  } = campaign;
  // Both the game icon and the game label depend on this ID, so leaving it undefined is what hides
  // the game.
  const gameId = showGame ? campaign.requirements?.game : undefined;
  // The selector also runs without a game ID, because a hook can't be called conditionally.
  const game = useAppSelector(state => selectGameShortLabel(state, {gameId}));
  // Points are shown as a formatted number with the points icon. A reward of another type is shown
  // as a number of prizes with the gift icon.
  const isPoints = reward.type === 'points';
  const now = useNow();
  // The schedule is optional, so both dates can be undefined. With a start at 12:00 and no end
  // date, the subtitle shows the time until `now` reaches 12:00, and from then on only the game
  // label.
  const {start_date: startDate, end_date: endDate} = schedule ?? {};
  // Show no time if the campaign has already started and has no end date.
  const hasTimeText = endDate || (startDate && parseDate(startDate).toMillis() > now);
  // `recyclingKey` differs for each campaign, so that an image view reused by a list doesn't keep
  // showing the previous campaign's cover while the next one loads.
  return (
    <SpacedCard elevated>
      <CardActionArea onPress={() => navigate('Mission', {id})}>
        <Cover>
          <ZelvanFastImage
            source={image?.cover ? {uri: image.cover} : placeholderImages.placeholder_tournament}
            recyclingKey={id}
            contentFit="cover"
            style={{flex: 1}}
          />
          {hasGameIcon(gameId) && (
            <GameTag startSlot={<GameIcon gameId={gameId} size={sizing(4)} />} />
          )}
        </Cover>
        <CardBody>
          <TextBlock
            size="large"
            overline={organizer?.name}
            title={name}
            subtitle={
              hasTimeText ? (
                <Subtitle style={{flexShrink: 1}}>
                  {game ? `${game} - ` : null}
                  <EndsStartsIn startDate={startDate} endDate={endDate} />
                </Subtitle>
              ) : (
                game
              )
            }
          />
          <RewardRow>
            <Icon
              source={isPoints ? appIcons.icon_zelvanpoint : appIcons.icon_gift}
              size={sizing(4)}
              color={primary.enabled(themeProps)}
            />
            <Text weight="bold">
              {isPoints
                ? formatNumber(reward.amount)
                : formatMessage(sharedMessages.xPrizes, {value: reward.amount})}
            </Text>
          </RewardRow>
        </CardBody>
      </CardActionArea>
    </SpacedCard>
  );
}
