/*
 * Renders the full rankings of one free-for-all match between a fixed column header and a button
 * to the match room. The route params select the rankings through a request hook, and the list
 * turns each ranking into a pressable row that opens the ranked entity. The position of a row in
 * the list, not a field of the ranking, decides how it stands to the cut-off, so the rankings must
 * arrive sorted from best to worst.
 */
import {useIntl} from 'react-intl';
import {TouchableOpacity, View} from 'react-native';
import {
  type MatchRanking,
  useGetMatchRankingsForChampionship,
} from '#/hubs/data/leaderboards/hooks';
import {useOpenRankedEntity} from '#/hubs/leaderboard/useOpenRankedEntity';
import {sharedMessages} from '#/l10n/sharedMessages';
import {openMatchroom} from '#/navigation/openMatch';
import type {ScreenProps} from '#/navigation/routes/params';
import {Row} from '#/tournaments/joining/layout';
import {AsyncList} from '#/ui/async/AsyncList';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {ROW_INSET, SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import {useCloseScreen} from '#/ui/hooks/useCloseOnEscape';
import Divider from '#/ui/surfaces/Divider';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Text from '#/ui/text/Text';
import {themeProps} from '#/ui/theme/styled';
import {primary, sizing, white} from '#/ui/theme/tokens';
import {PaddedRow, Position, RankingLine} from './RankingLine';

/**
 * The first four fields together select the rankings, while `matchId` serves only to open the
 * match room. `placement` is the place of the match in the bracket, not the rank of a player.
 */
export type FFAMatchParams = {
  championshipId: string;
  group: number;
  round: number;
  placement: number;
  matchId: string;
};

/**
 * `place` counts from 1. With a `cutOff` of 2, row 1 ends in a plain divider, row 2 in the colored
 * line, and row 3 is dimmed. Without a `cutOff`, no place equals it, so each row gets the plain
 * divider.
 */
function RankingRow({ranking, place}: {ranking: MatchRanking; place: number}) {
  const openRankedEntity = useOpenRankedEntity();
  const {cutOff, placement} = ranking;

  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.5}
      onPress={() => openRankedEntity(placement?.entity_id, placement?.type)}
    >
      <RankingLine
        ranking={ranking}
        // Dim the players below the cut-off, because they are out. Leagues have no cut-off.
        color={cutOff && place > cutOff ? white.lowEmphasis(themeProps) : undefined}
      />
      {place === cutOff ? (
        <View style={{height: 1, backgroundColor: primary.enabled(themeProps)}} />
      ) : (
        <Divider />
      )}
    </TouchableOpacity>
  );
}

/** Lists the players of a free-for-all match, with a line below the last one who advances. */
export function FFAMatchRankings({route}: ScreenProps<'FFAMatchRankings'>) {
  const {formatMessage} = useIntl();
  const goBack = useCloseScreen();
  const {championshipId, group, round, placement, matchId} = route.params;
  const rankingsRequest = useGetMatchRankingsForChampionship({
    params: {entityId: championshipId, group, round, placement},
  });

  // The header uses the same `PaddedRow` and `Position` as the rows, which keeps the columns
  // aligned. Change the padding or the column width there, not here.
  return (
    <OptimizedSafeAreaView style={{flex: 1}}>
      <Row style={{padding: ROW_INSET}}>
        <Button onPress={goBack}>{formatMessage(sharedMessages.close)}</Button>
      </Row>
      <PaddedRow>
        <Position weight="bold">#</Position>
        <Text weight="bold" style={{flex: 1}}>
          {formatMessage(sharedMessages.player)}
        </Text>
        <Text weight="bold">{formatMessage(sharedMessages.points)}</Text>
      </PaddedRow>
      <Divider />
      <AsyncList
        request={rankingsRequest}
        data={rankingsRequest.data}
        rowInset={0}
        keyExtractor={({id, placement}) => placement?.entity_id ?? id}
        renderItem={({item, index}) => <RankingRow ranking={item} place={index + 1} />}
        placeholder={<PlaceholderRows pictureSize={sizing(6)} />}
        empty={{title: formatMessage(sharedMessages.nothingToShowAtTheMoment)}}
      />
      <View style={{padding: SCREEN_PADDING}}>
        <WideButton onPress={() => openMatchroom(matchId)}>
          {formatMessage(sharedMessages.goToMatchroom)}
        </WideButton>
      </View>
    </OptimizedSafeAreaView>
  );
}
