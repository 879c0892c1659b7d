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

const SEPARATOR = ' - ';

const Row = styled.View`
  flex-direction: row;
`;
const ScoreText = styled(Heading).attrs({size: 6})<{$hasWon?: boolean}>`
  color: ${({$hasWon, ...props}) => ($hasWon ? premium.enabled : white.lowEmphasis)(props)};
`;

interface FactionScoresProps {
  getScore: (side: FactionKey) => number | string;
  winner?: FactionKey;
}

const FactionScores = ({getScore, winner}: FactionScoresProps) => (
  <Row testID="score" accessible>
    <ScoreText $hasWon={winner === 'faction1'}>{getScore('faction1')}</ScoreText>
    <ScoreText>{SEPARATOR}</ScoreText>
    <ScoreText $hasWon={winner === 'faction2'}>{getScore('faction2')}</ScoreText>
  </Row>
);

/** Shows the score of one round, or nothing if nobody has scored yet. */
export function RoundScore({result}: {result?: RoundResult}) {
  const getScore = (side: FactionKey) => result?.factions?.[side]?.score ?? 0;
  if (!getScore('faction1') && !getScore('faction2')) return null;
  return <FactionScores getScore={getScore} winner={result?.winner} />;
}

/** Shows the score and status of the whole match. */
export function Score({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const state = useMatchSelector(selectMatchState, matchId);
  const scores = useMatchSelector(selectMatchTeamScores, matchId);
  const winner = useMatchSelector(selectMatchWinner, matchId);
  const isBye = useMatchSelector(selectMatchIsBye, matchId);
  const rounds = useMatchSelector(selectMatchRoundsToPlay, matchId) ?? 1;
  const isResultPending = state === MatchState.ManualResult;

  const getResultLetter = (side: FactionKey) =>
    formatMessage(side === winner ? sharedMessages.winLetter : sharedMessages.lossLetter);
  const getStatusText = () => {
    if (isResultPending) return formatMessage(sharedMessages.manualResult);
    if (state === MatchState.Ongoing) return formatMessage(sharedMessages.ongoing);
    return isBye || rounds <= 1
      ? formatMessage(sharedMessages.finished)
      : formatMessage(sharedMessages.bestOf, {rounds});
  };
  return (
    <>
      <FactionScores
        getScore={side =>
          scores?.[side]?.score ?? (isResultPending || !winner ? 0 : getResultLetter(side))
        }
        winner={isResultPending ? undefined : winner}
      />
      <Subtitle style={{textAlign: 'center'}}>{getStatusText()}</Subtitle>
    </>
  );
}
