import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {makeSelectMatchVotedEntitiesByType} from '#/matchmaking/data/match/matchroomSelectors';
import {roundsOf} from '#/matchmaking/data/match/results';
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
import {MapPicture} from '../shared/MapPicture';
import {MatchRow} from '../shared/MatchRow';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

const selectVoted = makeSelectMatchVotedEntitiesByType();

const Line = styled(Card).attrs({elevated: true})<{$isAhead?: boolean}>`
  margin-bottom: ${space.s};
  opacity: ${({$isAhead}) => ($isAhead ? 0.6 : 1)};
`;
const Winner = styled(Text).attrs({numberOfLines: 1})`
  max-width: 40%;
`;

/** Where a match is played and on what, round by round, with the results so far. */
export function MatchVotingResults({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const voted = useMatchSelector(selectVoted, matchId);
  const toPlay = useMatchSelector(selectMatchRoundsToPlay, matchId);
  const results = useMatchSelector(selectMatchResults, matchId);
  const rounds = useMatchSelector(selectMatchRounds, matchId) ?? [];
  const isFfa = useMatchSelector(selectMatchIsFFA, matchId);
  const isBye = useMatchSelector(selectMatchIsBye, matchId);
  const defaultMap = useMatchSelector(selectDefaultMap, matchId)?.[0];
  const teams = useMatchSelector(selectMatchTeams, matchId);
  if (!toPlay || isBye) return null;

  const isScored = rounds.length > 0 && toPlay > 1;
  const location = voted?.location?.[0];
  const votedMaps = voted?.map?.map(({name, image_lg}) => ({name, image: image_lg}));
  // The last voted map is played for as many rounds as are left.
  const maps = votedMaps
    ? Array.from({length: toPlay}, (_, round) => votedMaps[round] ?? votedMaps.at(-1))
    : (isScored && !voted ? rounds : []).map(() => defaultMap);

  return (
    <>
      {location && (
        <Line>
          <MatchRow picture={<MapPicture uri={location.image_lg} />} title={location.name} />
        </Line>
      )}
      {maps.map((map, round) => {
        const name = formatMessage(sharedMessages.roundX, {number: round + 1});
        const played = roundsOf(results)?.[round];
        return (
          <Line key={name} $isAhead={!played}>
            <MatchRow
              picture={map && <MapPicture uri={map.image} />}
              title={map ? map.name : name}
              subtitle={map && name}
              endSlot={
                isFfa ? (
                  <Winner>{teams?.[played?.winner ?? '']?.name}</Winner>
                ) : (
                  isScored && <RoundScore result={rounds[round]} />
                )
              }
            />
          </Line>
        );
      })}
    </>
  );
}
