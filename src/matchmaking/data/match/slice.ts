import type {Draft} from '@reduxjs/toolkit';
import logger from '#/core/log/logger';
import {deepMerge, getOwn, isRecord, omitNulls, shallowMerge} from '#/core/records';
import {storeList, storeOne} from '#/core/requests/caseReducers';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setRequestError,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, FailedAction, SucceededAction} from '#/core/requests/types';
import {isApiError} from '#/core/rest/errors';
import * as events from './events';
import * as requests from './requests';
import {type ManualResult, type Match, MatchState} from './types';

export type MatchesState = EntitiesState<Match> & ChangeTracking;
type State = Draft<MatchesState>;

interface MatchSucceededAction extends SucceededAction {
  payload: Match;
}

interface MatchEventAction {
  payload: {entity: Match};
}

/**
 * Acceptances are pushed without a version. An answer that was written before the last of them must
 * not take it back.
 */
function keepNewerAcceptances(match: Match, stored?: Match): Match {
  const {checkIn} = match;
  const storedCheckIn = stored?.checkIn;
  const isOutdated =
    storedCheckIn?.endTime === checkIn?.endTime &&
    (storedCheckIn?.totalCheckedIn ?? 0) > (checkIn?.totalCheckedIn ?? 0);
  if (!checkIn || !isOutdated) return match;
  const checkedIn = checkIn.checkedIn || storedCheckIn?.checkedIn;
  return {
    ...match,
    checkIn: {...checkIn, checkedIn, totalCheckedIn: storedCheckIn?.totalCheckedIn},
  };
}

/** They are pushed often, and whole: who has accepted, and how it stands. */
const COUNT_FIELDS = ['checkIn', 'results'];

/** What comes with a state, such as where the match is played. */
const FIELD_REQUIRED_BY_STATE: {[state in MatchState]?: keyof Match} = {
  [MatchState.Substitution]: 'substitution',
  [MatchState.CaptainPick]: 'captainPick',
  [MatchState.Configuring]: 'voting',
  [MatchState.Ready]: 'clientCustom',
  [MatchState.ManualResult]: 'manualResult',
  [MatchState.Finished]: 'summaryResults',
};

/**
 * Whether more may have changed than a push names. One with a version names it all, unless it has a null
 * in the place of a field, or lacks what its state or a reported result brings.
 */
export function isPartialUpdate({id: _, version, ...update}: Match): boolean {
  const fields = Object.keys(omitNulls(update));
  if (fields.length && fields.every(field => COUNT_FIELDS.includes(field))) return false;
  const {state, manualResult} = update;
  const requiredField = state && FIELD_REQUIRED_BY_STATE[state];
  return (
    !version ||
    !fields.length ||
    Object.values(update).includes(null) ||
    Boolean(requiredField && !fields.includes(requiredField)) ||
    Boolean(manualResult && !Array.isArray(manualResult.results))
  );
}

export const isOlderVersion = (
  update: Pick<Match, 'version'>,
  stored?: Pick<Match, 'version'>,
): boolean => (stored?.version ?? 0) > (update.version ?? Number.POSITIVE_INFINITY);

/** What is older than the stored match takes nothing back: it only fills gaps. */
function mergeChanges(stored: Draft<Match>, update: Partial<Match>): void {
  const changes = omitNulls(update);
  shallowMerge(stored, isOlderVersion(changes, stored) ? {...changes, ...stored} : changes);
}

/**
 * A whole match takes the place of the stored one. When something newer was pushed while it was on
 * its way, it only fills in what the push left out.
 */
function storeFullMatch(
  state: Draft<EntitiesState>,
  id: string,
  response: unknown,
  isOutdated = false,
): void {
  const stored = getOwn((state as State).entities, id);
  const match = keepNewerAcceptances(response as Match, stored as Match | undefined);
  if (stored && (isOutdated || isOlderVersion(match, stored)))
    shallowMerge(stored, {...match, ...stored});
  else storeEntity(state, id, match);
}

/** A push without a version is newer than an answer that was on its way. Another read follows it. */
function storeMatch(
  state: State,
  action: SucceededAction<unknown, Match | null | undefined>,
): void {
  storeOne<Match, unknown>('id', (_, id, response) =>
    storeFullMatch(state, id, response, isResponseOutdated(state, action, id)),
  )(state, action);
}

/**
 * The answer of a command may be older than what was pushed meanwhile: the higher version wins. A
 * record without a version holds a few pushed fields, so any versioned answer is better.
 */
function mergeMatch(state: State, action: MatchSucceededAction): void {
  if (!action.payload?.id) return;
  const stored = getOwn(state.entities, action.payload.id);
  const match = keepNewerAcceptances(action.payload, stored as Match | undefined);
  if (!stored) storeEntity(state, match.id, match);
  else if ((match.version ?? 0) > (stored.version ?? 0)) deepMerge(stored, match);
  else if (!stored.version) logger.error(` Match ${match.id} has no version`);
  setResult(state, action, match.id);
}

/** Whoever has accepted stays accepted, also when a push of the same version came first. */
function mergeCheckInResponse(state: State, action: MatchSucceededAction): void {
  mergeMatch(state, action);
  const checkIn = getOwn(state.entities, action.payload?.id)?.checkIn;
  if (checkIn && action.payload.checkIn?.checkedIn) checkIn.checkedIn = true;
}

/** Some commands answer with the changed fields alone. */
function mergeChangedFields(state: State, {payload: match}: MatchSucceededAction): void {
  if (!match?.id) return;
  const stored = getOwn(state.entities, match.id);
  if (stored) shallowMerge(stored, match);
  else storeEntity(state, match.id, match);
}

/** The service's own words say why it has turned a command down. */
function storeServerMessage(state: State, action: FailedAction): void {
  const {payload} = action;
  const body = isApiError(payload) ? (payload.response?.data as {message?: string}) : undefined;
  setRequestError(state, action, body?.message || payload);
}

/** Players report rounds; a summary of them must not take their place. */
function omitSummary({results, ...manualResult}: ManualResult): ManualResult {
  const hasNoRounds = results === undefined || (isRecord(results) && 'score' in results);
  return hasNoRounds ? manualResult : {...manualResult, results};
}

/**
 * What is pushed to everybody says nothing of the player's own check-in, and perhaps no more than how
 * many have accepted. Once accepted it stays so, until nobody is checked in any more.
 */
function keepOwnCheckIn(match: Match, {checkIn: storedCheckIn}: Match): Match {
  const {checkIn} = match;
  if (!checkIn || !storedCheckIn) return match;
  const checkedIn = checkIn.checkedIn || (storedCheckIn.checkedIn && checkIn.totalCheckedIn !== 0);
  return {...match, checkIn: {...storedCheckIn, ...checkIn, checkedIn}};
}

/** `watchMatchEvents` reads the match after those that leave something open. */
function mergeMatchUpdate(state: State, match: Match): void {
  const stored = getOwn(state.entities, match.id);
  if (stored) mergeChanges(stored, keepOwnCheckIn(match, stored as Match));
  if (!match.version && isPartialUpdate(match)) trackChange(state, match.id);
}

function handleMatchEvent(state: State, {payload: {entity}}: MatchEventAction): void {
  if (!getOwn(state.entities, entity.id)) storeEntity(state, entity.id, omitNulls(entity));
  mergeMatchUpdate(state, entity);
}

function handleMatchUpdated(state: State, {payload: {entity}}: MatchEventAction): void {
  const stored = getOwn(state.entities, entity.id);
  const manualResult = entity.manualResult && {
    ...stored?.manualResult,
    ...omitSummary(entity.manualResult),
  };
  handleMatchEvent(state, {payload: {entity: {...entity, ...(manualResult && {manualResult})}}});
}

function handleMatchStateUpdated(state: State, {payload: {entity}}: MatchEventAction): void {
  const {results: _, ...changes} = entity;
  mergeMatchUpdate(state, changes);
}

function handleMatchRescheduled(state: State, {payload: {entity}}: MatchEventAction): void {
  const {teams: _, state: __, ...changes} = entity;
  const stored = getOwn(state.entities, entity.id);
  if (stored) mergeChanges(stored, changes);
}

/**
 * Every match that the app has seen, kept current by the answers of commands and by what is pushed.
 * Pushed changes hold single fields, answers whole matches.
 */
export const matches = createDomain<MatchesState>(
  'matches',
  {...createEntitiesState<Match>(), ...createChangeTracking()},
  {disableDefaultFailureHandler: true},
)
  .addRequest(requests.getMatch, {
    request: trackRequestStart,
    success: storeMatch,
    failure: defaultFailureHandler,
  })
  .addRequest(requests.getMatches, {success: storeList('id', storeFullMatch)})
  .addRequest(requests.confirmSubstitution, {success: mergeMatch})
  .addRequest(requests.proposeSchedule, {success: mergeMatch, failure: storeServerMessage})
  .addRequest(requests.agreeSchedule, {success: mergeMatch})
  .addRequest(requests.counterProposeSchedule, {success: mergeMatch})
  .addRequest(requests.checkInMatch, {
    success: mergeCheckInResponse,
    failure: defaultFailureHandler,
  })
  .addRequest(requests.getCheckInStatus, {success: mergeMatch})
  .addRequest(requests.pick, {success: mergeMatch})
  .addRequest(requests.updateMatchResults, {success: mergeMatch})
  .addRequest(requests.replayMatchRounds, {success: mergeMatch})
  .addRequest(requests.restartMatch, {success: mergeMatch})
  .addRequest(requests.switchTeam, {success: mergeMatch})
  .addRequest(requests.updateSpectators, {success: mergeMatch})
  .addRequest(requests.proposeMatchResult, {success: mergeMatch})
  .addRequest(requests.agreeMatchResult, {success: mergeMatch})
  .addRequest(requests.rejectMatchResult, {success: mergeMatch})
  .addRequest(requests.updateMatchState, {success: mergeChangedFields, failure: storeServerMessage})
  .addRequest(requests.autoMatchResult, {success: mergeChangedFields})
  .addSocket(events.matchUpdated.dataActionType, handleMatchUpdated)
  .addSocket(events.matchStateUpdated.dataActionType, handleMatchStateUpdated)
  .addSocket(events.userMatchRescheduled.dataActionType, handleMatchRescheduled);

for (const event of [
  events.matchCommandUpdated,
  events.matchResultsUpdated,
  events.matchPartialResultsUpdated,
  events.userMatchCheckinUpdated,
  events.userMatchPlayingUpdate,
  events.userMatchPrivateUpdated,
  events.userMatchResultProposed,
  events.userMatchResultRejected,
  events.userMatchResultAgreed,
]) {
  matches.addSocket(event.dataActionType, handleMatchEvent);
}
