import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {makeSelectMatchVotedEntitiesByType} from '#/matchmaking/data/match/matchroomSelectors';
import {getRounds} from '#/matchmaking/data/match/results';
import {
  selectDefaultMap,
  selectMatchIsBye,
  selectMatchIsFFA,
  selectMatchResults,
  selectMatchRounds,
  selectMatchRoundsToPlay,
  selectMatchTeams,
} from '#/matchmaking/data/match/selectors';
import Card from '#/ui/surfaces/Card';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {RoundScore} from '../header/Score';
import {MapImage} from '../shared/MapImage';
import {MatchRow} from '../shared/MatchRow';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

const selectVoted = makeSelectMatchVotedEntitiesByType();

const RoundCard = styled(Card).attrs({elevated: true})<{$isUpcoming?: boolean}>`
  margin-bottom: ${space.s};
  opacity: ${({$isUpcoming}) => ($isUpcoming ? 0.6 : 1)};
`;
const Winner = styled(Text).attrs({numberOfLines: 1})`
  max-width: 40%;
`;

/** Shows the location and maps of a match, with the result of each round. */
export function MatchVotingResults({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const votedEntities = useMatchSelector(selectVoted, matchId);
  const roundCount = useMatchSelector(selectMatchRoundsToPlay, matchId);
  const results = useMatchSelector(selectMatchResults, matchId);
  const rounds = useMatchSelector(selectMatchRounds, matchId) ?? [];
  const isFfa = useMatchSelector(selectMatchIsFFA, matchId);
  const isBye = useMatchSelector(selectMatchIsBye, matchId);
  const defaultMap = useMatchSelector(selectDefaultMap, matchId)?.[0];
  const teams = useMatchSelector(selectMatchTeams, matchId);
  if (!roundCount || isBye) return null;

  const isScored = rounds.length > 0 && roundCount > 1;
  const location = votedEntities?.location?.[0];
  const votedMaps = votedEntities?.map?.map(({name, image_lg}) => ({name, image: image_lg}));
  const getMapsByRound = () => {
    // If there are more rounds than voted maps, the last map is played in the remaining rounds.
    if (votedMaps)
      return Array.from({length: roundCount}, (_, round) => votedMaps[round] ?? votedMaps.at(-1));
    return isScored && !votedEntities ? rounds.map(() => defaultMap) : [];
  };

  return (
    <>
      {location && (
        <RoundCard>
          <MatchRow image={<MapImage uri={location.image_lg} />} title={location.name} />
        </RoundCard>
      )}
      {getMapsByRound().map((map, round) => {
        const name = formatMessage(sharedMessages.roundX, {number: round + 1});
        const roundResult = getRounds(results)?.[round];
        return (
          <RoundCard key={name} $isUpcoming={!roundResult}>
            <MatchRow
              image={map && <MapImage uri={map.image} />}
              title={map ? map.name : name}
              subtitle={map && name}
              endSlot={
                isFfa ? (
                  <Winner>{teams?.[roundResult?.winner ?? '']?.name}</Winner>
                ) : (
                  isScored && <RoundScore result={rounds[round]} />
                )
              }
            />
          </RoundCard>
        );
      })}
    </>
  );
}
