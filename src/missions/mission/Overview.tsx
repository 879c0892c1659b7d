/*
 * Draws a campaign's details: its game, a short form of its description and its missions. The game
 * row and the information section are left out if the campaign has no data for them. The full
 * description opens on the `DescriptionDetails` screen, while choosing a mission is left to
 * `MissionRows`.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Campaign} from '#/missions/data/campaigns/types';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {GameIcon} from '#/ui/media/GameIcon';
import {Icon} from '#/ui/media/Icon';
import {gameLibraryIcons} from '#/ui/media/systemIcons';
import {makeDescriptionParser} from '#/ui/richtext/descriptions';
import TextBlock from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';
import {MissionRows} from './MissionRows';
import {shortenDescription} from './texts';

/**
 * Created once for the module, so that rendering doesn't build a new parser each time.
 */
const parseDescription = makeDescriptionParser({});

const Block = styled.View`
  gap: ${space.mc};
  padding: ${space.s} ${SCREEN_PADDING}px;
`;
/**
 * Extends `Block`, so the row keeps the same gap and padding as the other sections and changes
 * only the direction and alignment.
 */
const Row = styled(Block)`
  flex-direction: row;
  align-items: center;
`;

export function Overview({campaign}: {campaign: Campaign}) {
  const {formatMessage} = useIntl();
  const {navigate} = useNavigation();
  // Campaigns can lack requirements or a game. The label is still selected then, because the hook
  // has to run in every render, but the row that would show it is left out.
  const gameId = campaign.requirements?.game;
  const game = useAppSelector(state => selectGameShortLabel(state, {gameId}));
  // The fallback gives `shortenDescription` and the comparison below a string even if the campaign
  // has no description.
  const description = campaign.description ?? '';
  // The button for the full text appears only if shortening changed something. A description that
  // comes back unchanged is already shown completely, so it gets no button.
  const shortDescription = shortenDescription(description);
  // Passes on the full description, not the shortened one that is shown here.
  const showMore = () =>
    navigate('DescriptionDetails', {
      description,
      label: formatMessage(sharedMessages.aboutThisTournament),
    });
  return (
    <View>
      <SectionHeading>{formatMessage(sharedMessages.details)}</SectionHeading>
      {gameId ? (
        <Row>
          <GameIcon
            gameId={gameId}
            fallback={
              <Icon source={gameLibraryIcons.icon_game_library} color={white.full(themeProps)} />
            }
          />
          <TextBlock size="large" title={formatMessage(sharedMessages.game)} subtitle={game} />
        </Row>
      ) : null}
      {shortDescription ? (
        <>
          <SectionHeading>{formatMessage(sharedMessages.information)}</SectionHeading>
          <Block>
            <View>{parseDescription({}, shortDescription)}</View>
            {shortDescription !== description && (
              <Button
                style={{alignSelf: 'flex-start'}}
                variant="filled"
                color="alternative"
                onPress={showMore}
              >
                {formatMessage(sharedMessages.showMore)}
              </Button>
            )}
          </Block>
        </>
      ) : null}
      {campaign.rewards && (
        <>
          <SectionHeading>{formatMessage(sharedMessages.missions)}</SectionHeading>
          <Block>
            <MissionRows campaign={campaign} />
          </Block>
        </>
      )}
    </View>
  );
}
