/*
 * Renders a row for each player in a match's pool, with a pick button if the user is a captain.
 * The pool, the turn and the role come from the store, and a press only dispatches a request. The
 * list itself never removes a player, so a row disappears once the pool in the store has changed.
 */
import {useIntl} from 'react-intl';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
import {sharedMessages} from '#/l10n/sharedMessages';
import {usePick} from '#/matchmaking/data/match/hooks';
import {makeSelectMatchCaptainPickIsSelfTurnToPick} from '#/matchmaking/data/match/matchroomSelectors';
import {selectMatchCaptainPickPlayerPool} from '#/matchmaking/data/match/selectors';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {Level} from '#/ui/media/Level';
import {AvatarWithBadge} from '../shared/AvatarWithBadge';
import {useIsCaptain} from '../shared/currentUserHooks';
import {ChoiceList, MATCH_IMAGE_SIZE, MatchRow} from '../shared/MatchRow';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

/**
 * Created outside the component so that every render uses the same selector function.
 */
const selectIsOwnTurn = makeSelectMatchCaptainPickIsSelfTurnToPick();

/** Lists the players who can still be picked. The captains take turns picking them. */
export function CaptainPick({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  // The ids are joined to a string such as "Bob,Cyd" below, so a new array with the same players
  // in the same order doesn't count as a change.
  const pool = useMatchSelector(selectMatchCaptainPickPlayerPool, matchId);
  const isOwnTurn = useMatchSelector(selectIsOwnTurn, matchId);
  const isCaptain = useIsCaptain(matchId);
  // All rows share this request. While it is loading, every button is disabled, but only the row
  // whose id was sent shows the loading state.
  const pick = usePick();
  // After a pick, the rows below move up. Ignore a press that was meant for the previous row.
  const hasPoolJustChanged = useHasJustChanged(pool?.map(({id}) => id).join());
  // This must stay below the hooks, which have to run in the same order on every render.
  if (!pool) return null;

  return (
    <ChoiceList heading={isCaptain ? undefined : formatMessage(sharedMessages.captainsAreChoosing)}>
      {pool.map(({id, nickname, avatar, gameSkillLevel}) => (
        <MatchRow
          key={id}
          image={
            <AvatarWithBadge badge={gameSkillLevel ? <Level level={gameSkillLevel} /> : null}>
              <Avatar src={avatar} size={MATCH_IMAGE_SIZE} />
            </AvatarWithBadge>
          }
          title={nickname}
          endSlot={
            isCaptain && (
              <Button
                variant="filled"
                disabled={!isOwnTurn || pick.isLoading || hasPoolJustChanged}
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
