/*
 * Draws one stat of a player as a line over recent matches, with an optional second line for
 * another player. `usePerformanceGraph` supplies the lines, the ranges and the request state,
 * while this screen holds the id of the compared player and the values that `Graph` reports. Those
 * values flow back up into the legend above the graph. Viewers without a matching membership get a
 * fallback instead of the graph.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {ScrollView, View} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetMemberships} from '#/missions/data/memberships/hooks';
import {makeSelectUserPlatformMembershipsByTypes} from '#/missions/data/memberships/selectors';
import type {ScreenProps} from '#/navigation/routes/params';
import {ContentFallback} from '#/ui/async/AsyncContent';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET, SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import {WideButton} from '#/ui/buttons/WideButton';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import Divider from '#/ui/surfaces/Divider';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import SecondaryNav from '#/ui/tabs/SecondaryNav';
import Heading from '#/ui/text/Heading';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {selectStatLabel} from '../data/config/selectors';
import {formatStat} from '../data/formatStat';
import {FIRST_LINE, Graph, type GraphValues, SECOND_LINE} from '../graph/Graph';
import {LegendEntry} from '../graph/LegendEntry';
import {usePerformanceGraph} from './usePerformanceGraph';

/**
 * Created once at module level, so that renders share one selector instead of making a new one
 * each time.
 */
const selectMemberships = makeSelectUserPlatformMembershipsByTypes();

/**
 * Used for both the graph and its fallback, so the content below doesn't jump when loading ends.
 */
const GRAPH_HEIGHT = 246;

const GraphFallback = styled.View`
  align-items: center;
  justify-content: center;
  min-height: ${GRAPH_HEIGHT}px;
`;
const Chart = styled.View`
  gap: ${space.m};
  padding: ${SCREEN_PADDING}px;
`;
/**
 * The auto margin pushes the button to the bottom of the screen when the content is short. This
 * needs the `flexGrow: 1` on the scroll view's content.
 */
const Footer = styled.View`
  margin-top: auto;
  padding: 0 ${SCREEN_PADDING}px;
`;

/**
 * Shows a graph of one stat over a player's latest matches. Users can add the line of a second
 * player for comparison. Only subscribers can see the graph.
 */
export function PerformanceGraph({route}: ScreenProps<'PerformanceGraph'>) {
  const {id, gameId, defaultStatId: statId} = route.params;
  const intl = useIntl();
  const {formatMessage} = intl;
  const navigation = useNavigation();
  const paddingBottom = useBottomPadding();
  // Undefined means that there is no comparison. The friend search sets the id through the
  // `onComparison` callback, and the footer button clears it.
  const [comparedId, setComparedId] = useState<string>();
  // Holds the value to show for each line, keyed by line id. `Graph` writes it through
  // `onValueChange`, and `renderValue` reads it.
  const [values, setValues] = useState<GraphValues>({});
  // Runs before the membership check because React needs the same hooks in the same order on every
  // render. The early return below must therefore stay after the last hook.
  const {ownLine, compared, ranges, range, selectRange, request} = usePerformanceGraph(
    id,
    comparedId,
    {
      gameId,
      statId,
    },
  );
  const statLabel = useAppSelector(state => selectStatLabel(state, {gameId, statId})) ?? '';
  // True if the graph belongs to the signed-in user. The friend search receives this flag.
  const isComparingCurrentUser = useAppSelector(selectCurrentUserId) === id;
  // One matching membership is enough: the one for this game or one of the two general types.
  const membershipTypes = [gameId, 'premium', 'unlimited'];
  const isMember = useAppSelector(state =>
    Boolean(selectMemberships(state, {membershipTypes})?.length),
  );
  // `isMember` comes from the store, and this request only drives the fallback, which can show
  // progress, an error or the text about the missing subscription.
  const memberships = useGetMemberships(undefined);
  if (!isMember) {
    return (
      <ContentFallback
        request={memberships}
        placeholder={
          <GraphFallback>
            <ProgressIndicator />
          </GraphFallback>
        }
        empty={{title: formatMessage(sharedMessages.noSubscriptionPerformance)}}
      />
    );
  }

  // The fields of `ownLine` and `compared` are spread last, so they win over the defaults in
  // `FIRST_LINE` and `SECOND_LINE`. The second line exists only while a player is selected, which
  // also keeps it out of the legend.
  const lines = [
    {...FIRST_LINE, ...ownLine},
    ...(comparedId ? [{...SECOND_LINE, ...compared}] : []),
  ];
  // Before `Graph` has reported anything, `values` is empty and `formatStat` receives undefined.
  const renderValue = (line: {id: string}) => (
    <Heading size={3}>{formatStat(values[line.id], intl)}</Heading>
  );
  // A numeric range is passed to the message as its count, while `'all'` has no number and needs
  // its own message.
  const items = ranges.map(number => ({
    label:
      number === 'all'
        ? formatMessage(sharedMessages.allMatches)
        : formatMessage(sharedMessages.matchCount, {number}),
    selected: number === range,
    onPress: () => selectRange(number),
  }));
  return (
    <ScrollView testID="PerformanceGraph" contentContainerStyle={{flexGrow: 1, paddingBottom}}>
      <Chart>
        <View>
          {comparedId ? (
            lines.map(line => (
              <LegendEntry key={line.id} color={line.color}>
                {renderValue(line)}
                <Subtitle numberOfLines={1} style={{flexShrink: 1}}>
                  {line.nickname}
                </Subtitle>
              </LegendEntry>
            ))
          ) : (
            <>
              <Subtitle>{statLabel}</Subtitle>
              {renderValue(FIRST_LINE)}
            </>
          )}
        </View>
        {/* Wait for all matches, because users couldn't tell that a line is incomplete. */}
        {request.isLoading || request.error ? (
          <GraphFallback>
            <ContentFallback request={request} placeholder={<ProgressIndicator />} />
          </GraphFallback>
        ) : (
          <Graph
            height={GRAPH_HEIGHT}
            datasets={lines}
            onValueChange={setValues}
            roundCurrentValue={statId === 'elo'}
          />
        )}
        <SecondaryNav items={items} />
      </Chart>
      {comparedId ? (
        <Footer>
          <WideButton variant="outline" onPress={() => setComparedId(undefined)}>
            {formatMessage(sharedMessages.clearComparison)}
          </WideButton>
        </Footer>
      ) : (
        <>
          <Divider />
          <SectionHeading>{formatMessage(sharedMessages.moreOptions)}</SectionHeading>
          <View style={{paddingHorizontal: ROW_INSET}}>
            <ListContent
              middleSlot={formatMessage(sharedMessages.compareStats, {stat: statLabel})}
              rightSlot={<RowArrow />}
              onPress={() =>
                navigation.navigate('SearchFriends', {
                  onComparison: setComparedId,
                  isComparingCurrentUser,
                })
              }
            />
          </View>
        </>
      )}
    </ScrollView>
  );
}
