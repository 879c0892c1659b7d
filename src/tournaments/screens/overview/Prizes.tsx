import {useIntl} from 'react-intl';
import {TouchableOpacity} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {hasGroupTables} from '#/tournaments/data/championship/constants/formats';
import type {Championship, Prize} from '#/tournaments/data/championship/types';
import {getSafeLinkLabel} from '#/ui/richtext/safeLinkLabel';
import EmptyState from '#/ui/states/EmptyState';
import {PRESS_IN_HIGHLIGHT_DELAY} from '#/ui/surfaces/CardActionArea';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import Text from '#/ui/text/Text';
import {sizing} from '#/ui/theme/tokens';
import {Accented, AmountWithIcon, OrdinalRange} from '../parts';
import {Section, Table} from './layout';

const IS_PAGE = /^https?:\/\//i;

function PrizeValue({prize: {zelvan_points, name, url, shop_item}}: {prize: Prize}) {
  const wraps = {flexShrink: 1};
  if (zelvan_points) return <AmountWithIcon>{zelvan_points}</AmountWithIcon>;
  if (!name) return <Accented style={wraps}>{shop_item?.name}</Accented>;
  // The name may be that of another site, or only hold a dot.
  if (!url || !IS_PAGE.test(url) || getSafeLinkLabel(url, name) !== name)
    return <Text style={wraps}>{name}</Text>;

  return (
    <TouchableOpacity
      accessibilityRole="link"
      style={wraps}
      delayPressIn={PRESS_IN_HIGHLIGHT_DELAY}
      hitSlop={getHitSlop(sizing(5))}
      onPress={() => deeplinkOrOpenUrl(url)}
    >
      <Accented>{name}</Accented>
    </TouchableOpacity>
  );
}

export function Prizes({championship: {prizeConfiguration, type}}: {championship: Championship}) {
  const {formatMessage} = useIntl();
  const lines = (prizeConfiguration?.prizes ?? []).map(prize => {
    const {start_rank = 1, end_rank = start_rank} = prize;
    return [
      <OrdinalRange key="places" left={start_rank} right={end_rank} />,
      <PrizeValue key="prize" prize={prize} />,
    ] as const;
  });
  const empty = <EmptyState title={formatMessage(sharedMessages.noPrizesDefinedForCompetition)} />;
  // Those of groups are given in each, and stand in its table.
  const table = !hasGroupTables(type) && <Table lines={lines} />;
  return (
    <Section title={formatMessage(sharedMessages.prizes)}>{lines.length ? table : empty}</Section>
  );
}
