import {useIntl} from 'react-intl';
import {useHasJustChanged} from '#/core/hooks/useDebounce';
import {sharedMessages} from '#/l10n/sharedMessages';
import {usePick} from '#/matchmaking/data/match/hooks';
import {makeSelectMatchCaptainPickIsSelfTurnToPick} from '#/matchmaking/data/match/matchroomSelectors';
import {selectMatchCaptainPickPlayerPool} from '#/matchmaking/data/match/selectors';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {Level} from '#/ui/media/Level';
import {ChoiceList, MatchRow, PICTURE_SIZE} from '../shared/MatchRow';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';
import {useIsCaptain} from '../shared/useOwnPart';
import {WithMark} from '../shared/WithMark';

const selectIsOwnTurn = makeSelectMatchCaptainPickIsSelfTurnToPick();

/** The players who have no team yet. The captains pick them in turns. */
export function CaptainPick({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const pool = useMatchSelector(selectMatchCaptainPickPlayerPool, matchId);
  const isOwnTurn = useMatchSelector(selectIsOwnTurn, matchId);
  const isCaptain = useIsCaptain(matchId);
  const pick = usePick();
  const hasMovedUp = useHasJustChanged(pool?.map(({id}) => id).join());
  if (!pool) return null;

  return (
    <ChoiceList heading={isCaptain ? undefined : formatMessage(sharedMessages.captainsAreChoosing)}>
      {pool.map(({id, nickname, avatar, gameSkillLevel}) => (
        <MatchRow
          key={id}
          picture={
            <WithMark mark={gameSkillLevel ? <Level level={gameSkillLevel} /> : null}>
              <Avatar src={avatar} size={PICTURE_SIZE} />
            </WithMark>
          }
          title={nickname}
          endSlot={
            isCaptain && (
              <Button
                variant="filled"
                disabled={!isOwnTurn || pick.isLoading || hasMovedUp}
                isLoading={pick.isLoading && pick.meta?.args.userId === id}
                accessibilityLabel={`${formatMessage(sharedMessages.pick)}, ${nickname}`}
                onPress={() => pick.dispatchRequest({matchId, userId: id})}
              >
                {formatMessage(sharedMessages.pick)}
              </Button>
            )
          }
        />
      ))}
    </ChoiceList>
  );
}
