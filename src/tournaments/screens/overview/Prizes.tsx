/*
 * Lists the prizes of a tournament as a table with a range of places and a prize in each row, or
 * an empty state if there are none. Prizes turns the configured prizes into rows, and PrizeValue
 * decides how a single prize looks: an amount of points, a shop item, plain text or a link.
 */
import {useIntl} from 'react-intl';
import {TouchableOpacity} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {deeplinkOrOpenUrl} from '#/navigation/links/deeplinkOrOpenUrl';
import {hasGroupTables} from '#/tournaments/data/championship/constants/formats';
import type {Championship, Prize} from '#/tournaments/data/championship/types';
import {getSafeLinkLabel} from '#/ui/richtext/getSafeLinkLabel';
import EmptyState from '#/ui/states/EmptyState';
import {PRESS_IN_HIGHLIGHT_DELAY} from '#/ui/surfaces/CardActionArea';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import Text from '#/ui/text/Text';
import {sizing} from '#/ui/theme/tokens';
import {AccentText, AmountWithIcon, OrdinalRange} from '../sharedComponents';
import {Section, Table} from './layout';

const WEB_URL_PATTERN = /^https?:\/\//i;

/**
 * The order of the checks sets the priority: points win over a name, and a name wins over the shop
 * item. An amount of 0 points counts as no points, and an empty name falls back to the shop item.
 */
function PrizeValue({prize: {zelvan_points, name, url, shop_item}}: {prize: Prize}) {
  const shrinkStyle = {flexShrink: 1};
  if (zelvan_points) return <AmountWithIcon>{zelvan_points}</AmountWithIcon>;
  if (!name) return <AccentText style={shrinkStyle}>{shop_item?.name}</AccentText>;
  // Don't link a name that looks like the URL of another website. This also affects harmless names
  // such as "Node.js course".
  if (!url || !WEB_URL_PATTERN.test(url) || getSafeLinkLabel(url, name) !== name)
    return <Text style={shrinkStyle}>{name}</Text>;

  return (
    <TouchableOpacity
      accessibilityRole="link"
      style={shrinkStyle}
      delayPressIn={PRESS_IN_HIGHLIGHT_DELAY}
      hitSlop={getHitSlop(sizing(5))}
      onPress={() => deeplinkOrOpenUrl(url)}
    >
      <AccentText>{name}</AccentText>
    </TouchableOpacity>
  );
}

export function Prizes({championship: {prizeConfiguration, type}}: {championship: Championship}) {
  const {formatMessage} = useIntl();
  const rows = (prizeConfiguration?.prizes ?? []).map(prize => {
    // A prize without an end rank covers a single place: a start rank of 3 alone gives the range 3
    // to 3. Without either rank it is 1 to 1.
    const {start_rank = 1, end_rank = start_rank} = prize;
    return [
      <OrdinalRange key="places" left={start_rank} right={end_rank} />,
      <PrizeValue key="prize" prize={prize} />,
    ] as const;
  });
  const empty = <EmptyState title={formatMessage(sharedMessages.noPrizesDefinedForCompetition)} />;
  // Tournaments with groups award prizes in each group. Their prizes are shown in the tables of the
  // groups instead of here.
  const table = !hasGroupTables(type) && <Table rows={rows} />;
  // The choice depends on the number of rows alone, so a tournament with groups but without prizes
  // shows the empty state too.
  return (
    <Section title={formatMessage(sharedMessages.prizes)}>{rows.length ? table : empty}</Section>
  );
}
