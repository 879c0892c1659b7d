import {ScrollView} from 'react-native';
import StatsItem from '#/ui/display/StatsItem';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {sizing} from '#/ui/theme/tokens';
import {Section} from '../Section';

const FIGURES = [
  {title: 'ELO', subtitle: '1,549'},
  {title: 'K/R Ratio', subtitle: '1,09'},
  {title: 'K/D Ratio', subtitle: '1,18'},
  {title: 'Headshot %', subtitle: '68'},
];

const arrow = <Icon source={appIcons.icon_arrow_right} size={sizing(8)} isRTLAware />;
const doNothing = () => {};

export default function Stats() {
  return (
    <ScrollView>
      <Section caption="Main Stats">
        {FIGURES.map(figure => (
          <StatsItem key={figure.title} {...figure} rightAccessory={arrow} onPress={doNothing} />
        ))}
      </Section>
    </ScrollView>
  );
}
