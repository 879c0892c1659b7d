/*
 * Shows the maps or locations of the current vote and lets a captain cast votes. The data comes
 * from fast polling and from live events, and both reach the component through the store's
 * selectors. A press sends the candidate's index together with the ticket, round and action it was
 * meant for. The list itself isn't changed by a press: the button stays busy until the store shows
 * the result or the refetch ends.
 */
import {useIntl} from 'react-intl';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
import {RequestStatus} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  useGetMatchDemocracy,
  useMatchDemocracyUpdated,
  useVoteMatchDemocracy,
} from '#/matchmaking/data/votes/hooks';
import {
  selectConditions,
  selectIsCurrentUsersTurnToVote,
  selectVoteEntities,
} from '#/matchmaking/data/votes/selectors';
import type {Candidate} from '#/matchmaking/data/votes/types';
import {ContentFallback} from '#/ui/async/AsyncContent';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import Button from '#/ui/buttons/Button';
import {useIsCaptain} from '../shared/currentUserHooks';
import {MapImage} from '../shared/MapImage';
import {ChoiceList, MatchRow} from '../shared/MatchRow';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

/** The list in which the captains take turns to pick or drop maps and locations. */
export function Democracy({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const translate = useTranslateSafeMessage();
  const democracy = useGetMatchDemocracy({matchId}, {shouldPollFast: true});
  useMatchDemocracyUpdated({matchId});
  const vote = useVoteMatchDemocracy();
  const isCaptain = useIsCaptain(matchId);
  const isOwnTurn = useAppSelector(state => selectIsCurrentUsersTurnToVote(state, matchId));
  const conditions = useMatchSelector(selectConditions, matchId);
  const candidates = useMatchSelector(selectVoteEntities, matchId);
  // The round is left out on purpose: going from "0 drop" to "0 drop" in the next round changes
  // nothing about what a press means. Going to "0 pick" does, and blocks the button for a moment.
  const hasActionJustChanged = useHasJustChanged(
    conditions ? `${conditions.ticket} ${conditions.action}` : undefined,
  );

  // Round 0 would be a valid round, so the check is for undefined and not for a falsy value.
  if (conditions?.round === undefined || !candidates) {
    return <ContentFallback request={democracy} placeholder={<PlaceholderRows count={5} />} />;
  }
  const {ticket, round, action} = conditions;
  // The request to vote succeeds before the candidate's status changes. Until an event or a refetch
  // shows the new status, the button must stay busy.
  const castVote = vote.status === RequestStatus.Loaded ? vote.meta?.args : undefined;
  // Comparing the ticket matters because indexes start again in each ticket: a vote for entity 0
  // of ticket 0 must not mark entity 0 of ticket 1 as busy.
  const isCastVotePending =
    castVote?.ticket === ticket && candidates[castVote.entity]?.status === 'open';
  // If the refetch ends and the candidate is still open, the button is released, so the captain
  // isn't stuck and can vote again.
  const isVoting = vote.isLoading || (isCastVotePending && democracy.isRevalidating);

  const renderControl = ({status, properties}: Candidate, entity: number) => {
    // Without an action, a captain's button would have no label and no vote to send.
    if (isCaptain && !action) return null;
    // A decided candidate shows its result to everyone, captain or not.
    if (status === 'pick' || status === 'drop') {
      return (
        <Button variant="filled" disabled>
          {formatMessage(status === 'pick' ? sharedMessages.picked : sharedMessages.dropped)}
        </Button>
      );
    }
    // Other users see results but no buttons. A captain who is waiting for the other team gets
    // disabled ones.
    if (!isCaptain) return null;
    return (
      <Button
        variant="filled"
        disabled={status !== 'open' || !isOwnTurn || hasActionJustChanged}
        isLoading={isVoting && vote.meta?.args.entity === entity}
        accessibilityLabel={`${translate({id: action})}, ${properties?.name ?? ''}`}
        onPress={() => {
          // Ignore presses that began before the button was disabled, because phones report them.
          if (!isVoting && !hasActionJustChanged)
            vote.dispatchRequest({matchId, ticket, entity, round, action});
        }}
      >
        {translate({id: action})}
      </Button>
    );
  };

  // The ticket is part of each row's key, so a new ticket gets new rows instead of reusing those
  // of the last one.
  return (
    <ChoiceList heading={isCaptain ? undefined : formatMessage(sharedMessages.captainsAreVoting)}>
      {candidates.map((candidate, entity) => (
        <MatchRow
          // biome-ignore lint/suspicious/noArrayIndexKey: votes identify a candidate by its index
          key={`${ticket} ${entity}`}
          image={
            <MapImage
              uri={candidate.properties?.image_lg}
              isGrayscale={candidate.status !== 'open'}
            />
          }
          title={candidate.properties?.name}
          isUnavailable={candidate.status !== 'open'}
          endSlot={renderControl(candidate, entity)}
        />
      ))}
    </ChoiceList>
  );
}
