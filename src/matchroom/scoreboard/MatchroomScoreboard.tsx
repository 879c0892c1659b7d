/*
 * Loads the stats of a match and then the config of its game, and shows one round or set at a
 * time. The selected indexes go into a selector that builds the table, and `RoundScoreboard` draws
 * it. The same list of stats determines how many tabs there are, so tabs and table stay in step.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetGameStatsConfig} from '#/stats/data/config/hooks';
import {useGetMatchStats} from '#/stats/data/matchStats/hooks';
import {selectGame} from '#/stats/data/matchStats/selectors';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {combineRequests, treatNotFoundAsEmpty} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import SecondaryNav from '#/ui/tabs/SecondaryNav';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';
import {selectTeamScoreboards} from './buildScoreboard';
import {RoundScoreboard} from './RoundScoreboard';

const ScoreboardContainer = styled.View`
  gap: ${space.s};
`;

interface TabsProps {
  count: number;
  label: 'roundX' | 'setX';
  /**
   * Indexes start at 0, while the labels start at 1.
   */
  selected: number;
  onSelect: (index: number) => void;
}

function Tabs({count, label, selected, onSelect}: TabsProps) {
  const {formatMessage} = useIntl();
  // A single round or set leaves nothing to choose, and a count of 0 means that there are no sets
  // or that the stats aren't loaded.
  if (count < 2) return null;
  const items = Array.from({length: count}, (_, i) => ({
    label: formatMessage(sharedMessages[label], {number: i + 1}),
    selected: i === selected,
    onPress: () => onSelect(i),
  }));
  return <SecondaryNav items={items} contentContainerStyle={{paddingHorizontal: SCREEN_PADDING}} />;
}

const TeamPlaceholder = () => <PlaceholderRows hasHeading count={5} pictureSize={sizing(6)} />;

/** Shows the stats of all players in a finished match, by round and set. */
export function MatchroomScoreboard({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const stats = useGetMatchStats({matchId});
  // The game is read from the loaded stats, so the two requests run one after the other.
  const gameId = useMatchSelector(selectGame, matchId);
  // `skipIfMissing` postpones the request until the game is known.
  const config = useGetGameStatsConfig(() => ({gameId: skipIfMissing(gameId)}));
  // Both indexes are in one state, so that choosing a round resets the set in the same update.
  // Otherwise, the third set could stay selected in a round that has only two.
  const [{round, set}, setSelection] = useState({round: 0, set: 0});
  const roundStats = stats.data ?? [];
  // The first entry decides for the whole match. A null set number means no sets, and the selector
  // then gets `undefined` instead of an index.
  const hasSets = Boolean(roundStats[0]?.setNumber);
  const scoreboard = useAppSelector(state =>
    selectTeamScoreboards(state, {matchId, round, set: hasSets ? set : undefined}),
  );
  // `matchRound` is a string that starts at 1, so index 0 matches `'1'`. With sets, a round has
  // several entries: the rounds `'1'`, `'1'` and `'2'` give two round tabs, and two set tabs in
  // the first round.
  const sets = hasSets ? roundStats.filter(({matchRound}) => matchRound === String(round + 1)) : [];

  return (
    <ScoreboardContainer>
      <Tabs
        label="roundX"
        count={new Set(roundStats.map(({matchRound}) => matchRound)).size}
        selected={round}
        onSelect={index => setSelection({round: index, set: 0})}
      />
      <Tabs
        label="setX"
        count={sets.length}
        selected={set}
        onSelect={index => setSelection({round, set: index})}
      />
      <AsyncContent
        request={combineRequests(treatNotFoundAsEmpty(stats), treatNotFoundAsEmpty(config))}
        data={scoreboard}
        empty={{title: formatMessage(sharedMessages.noResultsFound)}}
        placeholder={
          <>
            <TeamPlaceholder />
            <TeamPlaceholder />
          </>
        }
      >
        {table => <RoundScoreboard matchId={matchId} scoreboard={table} />}
      </AsyncContent>
    </ScoreboardContainer>
  );
}
