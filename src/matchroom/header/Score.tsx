import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  selectMatchIsBye,
  selectMatchRoundsToPlay,
  selectMatchState,
  selectMatchTeamScores,
  selectMatchWinner,
} from '#/matchmaking/data/match/selectors';
import {type FactionKey, MatchState, type RoundResult} from '#/matchmaking/data/match/types';
import Heading from '#/ui/text/Heading';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {premium, white} from '#/ui/theme/tokens';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

const BETWEEN = ' - ';

const Row = styled.View`
  flex-direction: row;
`;
const Figure = styled(Heading).attrs({size: 6})<{$hasWon?: boolean}>`
  color: ${({$hasWon, ...props}) => ($hasWon ? premium.enabled : white.lowEmphasis)(props)};
`;

interface FiguresProps {
  of: (side: FactionKey) => number | string;
  winner?: FactionKey;
}

const Figures = ({of, winner}: FiguresProps) => (
  <Row testID="score" accessible>
    <Figure $hasWon={winner === 'faction1'}>{of('faction1')}</Figure>
    <Figure>{BETWEEN}</Figure>
    <Figure $hasWon={winner === 'faction2'}>{of('faction2')}</Figure>
  </Row>
);

/** Of one round of a series; nothing before somebody has scored in it. */
export function RoundScore({result}: {result?: RoundResult}) {
  const scoreOf = (side: FactionKey) => result?.factions?.[side]?.score ?? 0;
  if (!scoreOf('faction1') && !scoreOf('faction2')) return null;
  return <Figures of={scoreOf} winner={result?.winner} />;
}

/** Of the whole match. */
export function Score({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const state = useMatchSelector(selectMatchState, matchId);
  const scores = useMatchSelector(selectMatchTeamScores, matchId);
  const winner = useMatchSelector(selectMatchWinner, matchId);
  const isBye = useMatchSelector(selectMatchIsBye, matchId);
  const rounds = useMatchSelector(selectMatchRoundsToPlay, matchId) ?? 1;
  const isUnsettled = state === MatchState.ManualResult;

  const outcomeOf = (side: FactionKey) =>
    formatMessage(side === winner ? sharedMessages.winLetter : sharedMessages.lossLetter);
  const describe = () => {
    if (isUnsettled) return formatMessage(sharedMessages.manualResult);
    if (state === MatchState.Ongoing) return formatMessage(sharedMessages.ongoing);
    return isBye || rounds <= 1
      ? formatMessage(sharedMessages.finished)
      : formatMessage(sharedMessages.bestOf, {rounds});
  };
  return (
    <>
      <Figures
        of={side => scores?.[side]?.score ?? (isUnsettled || !winner ? 0 : outcomeOf(side))}
        winner={isUnsettled ? undefined : winner}
      />
      <Subtitle style={{textAlign: 'center'}}>{describe()}</Subtitle>
    </>
  );
}
