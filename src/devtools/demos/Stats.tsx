/*
 * Collects the visual parts of a player's statistics with fixed sample data. Levels and leagues
 * stand side by side as icons, then recur at a larger size beside their labels in list rows. Below
 * them, one item shows recent results, and the figures are spread as props into further items with
 * a shared arrow and press handler.
 */
import {ScrollView} from 'react-native';
import {LastResults} from '#/stats/screens/StatCards';
import StatsItem from '#/ui/display/StatsItem';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {League} from '#/ui/media/League';
import {Level} from '#/ui/media/Level';
import ListContent from '#/ui/surfaces/ListContent';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, spaceWithoutUnits} from '#/ui/theme/tokens';
import {Section} from '../Section';

const Columns = styled.View`
  flex-direction: row;
  justify-content: space-evenly;
`;

/**
 * `Array.from` with length 11 gives the levels 0 to 10, so zero is part of the sample.
 */
const LEVELS = Array.from({length: 11}, (_, level) => level);
const LEAGUES = ['unranked', 'bronze', 'silver', 'gold', 'diamond', 'master'];
/**
 * The subtitles are finished strings, and no number formatting is applied here. The titles also
 * serve as React keys and must stay unique.
 */
const FIGURES = [
  {title: 'ELO', subtitle: '1,549'},
  {title: 'K/R Ratio', subtitle: '1,09'},
  {title: 'K/D Ratio', subtitle: '1,18'},
  {title: 'Headshot %', subtitle: '68'},
];

/**
 * One element can be reused for several items, because React elements are immutable descriptions
 * and not mounted instances.
 */
const arrowIcon = <Icon source={appIcons.icon_arrow_right} size={sizing(8)} isRTLAware />;
const doNothing = () => {};

/**
 * Returns a fragment, so the label and the value become direct children of the slot that receives
 * them, without a view around them.
 */
const renderStat = (label: string, value: string) => (
  <>
    <SecondaryText>{label}</SecondaryText>
    <Text size="large" weight="bold">
      {value}
    </Text>
  </>
);

export default function Stats() {
  return (
    <ScrollView>
      <Columns>
        <Section caption="Levels">
          {LEVELS.map(level => (
            <Level key={level} level={level} size={spaceWithoutUnits.xl} />
          ))}
        </Section>
        <Section caption="Leagues">
          {LEAGUES.map(league => (
            <League key={league} league={league} size={spaceWithoutUnits.xxl} />
          ))}
        </Section>
      </Columns>
      <Section caption="User Level and League">
        <ListContent
          leftSlot={<Level level={7} size={sizing(12)} />}
          middleSlot={renderStat('Skill level', 'Level 7')}
        />
        <ListContent
          leftSlot={<League league="diamond" size={sizing(12)} />}
          middleSlot={renderStat('League', 'Diamond 2')}
        />
      </Section>
      <Section caption="Main Stats">
        <StatsItem
          title="Recent results"
          subtitle={<LastResults results={['1', '1', '0', '0', '1']} />}
        />
        {FIGURES.map(figure => (
          <StatsItem
            key={figure.title}
            {...figure}
            rightAccessory={arrowIcon}
            onPress={doNothing}
          />
        ))}
      </Section>
    </ScrollView>
  );
}
