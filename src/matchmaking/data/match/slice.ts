import type {Draft} from '@reduxjs/toolkit';
import logger from '#/core/log/logger';
import {deepMerge, getOwn, isRecord, omitNulls, shallowMerge} from '#/core/records';
import {storeList, storeOne, type WriteEntity} from '#/core/requests/caseReducers';
import {trackChange} from '#/core/requests/changeTracking';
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

type State = Draft<EntitiesState<Match>>;

interface MatchSucceededAction extends SucceededAction {
  payload: Match;
}

interface MatchEventAction {
  payload: {entity: Match};
}

/**
 * Keeps the stored number of acceptances if the response contains a lower number, because such a
 * response is outdated. Versions can't be compared here, because events about acceptances don't
 * have a version.
 */
function keepNewerAcceptances(match: Match, stored?: Match): Match {
  const {checkIn} = match;
  const storedCheckIn = stored?.checkIn;
  if (!checkIn || !storedCheckIn) return match;
  const isSameCheckIn = storedCheckIn.endTime === checkIn.endTime;
  const isOutdated = (storedCheckIn.totalCheckedIn ?? 0) > (checkIn.totalCheckedIn ?? 0);
  if (!isSameCheckIn || !isOutdated) return match;
  const checkedIn = checkIn.checkedIn || storedCheckIn.checkedIn;
  return {
    ...match,
    checkIn: {...checkIn, checkedIn, totalCheckedIn: storedCheckIn.totalCheckedIn},
  };
}

/**
 * If an event contains only these fields, nothing else has changed. Such events are frequent, so
 * they shouldn't cause a refetch.
 */
const COUNT_FIELDS = ['checkIn', 'results'];

/**
 * The field that a match needs in each state. For example, players can't connect to a ready match
 * without `clientCustom`, which contains the address of the game server.
 */
const FIELD_REQUIRED_BY_STATE: {[state in MatchState]?: keyof Match} = {
  [MatchState.Scheduled]: 'schedule',
  [MatchState.CheckIn]: 'checkIn',
  [MatchState.Substitution]: 'substitution',
  [MatchState.CaptainPick]: 'captainPick',
  [MatchState.Configuring]: 'voting',
  [MatchState.Ready]: 'clientCustom',
  [MatchState.ManualResult]: 'manualResult',
  [MatchState.Finished]: 'summaryResults',
};

/**
 * Whether an event might lack some changes, so that the match must be refetched. A complete event
 * has a version and no null fields. It also contains the field that its state requires, and all
 * rounds of a manual result.
 */
export function isPartialUpdate({id: _, version, ...update}: Match): boolean {
  const {state, manualResult} = update;
  const fields = Object.keys(omitNulls(update));
  if (!fields.length) return true;
  const hasOnlyCounts = fields.every(field => COUNT_FIELDS.includes(field));
  if (hasOnlyCounts) return false;

  const hasNullFields = Object.values(update).includes(null);
  const requiredField = state && FIELD_REQUIRED_BY_STATE[state];
  const lacksRequiredField = Boolean(requiredField && !fields.includes(requiredField));
  const lacksReportedRounds = Boolean(manualResult && !Array.isArray(manualResult.results));
  return !version || hasNullFields || lacksRequiredField || lacksReportedRounds;
}

/** Whether an update is older than the stored match. Returns false if the update has no version. */
export const isOlderVersion = (
  update: Pick<Match, 'version'>,
  stored?: Pick<Match, 'version'>,
): boolean => (stored?.version ?? 0) > (update.version ?? Number.POSITIVE_INFINITY);

/** Merges an update into the stored match. If the update is older, it only adds missing fields. */
function mergeChanges(stored: Draft<Match>, update: Partial<Match>): void {
  const changes = omitNulls(update);
  shallowMerge(stored, isOlderVersion(changes, stored) ? {...changes, ...stored} : changes);
}

/**
 * Replaces the stored match with the response. If newer events arrived during the request, the
 * response only adds missing fields. After events without a version, `watchMatchEvents` then
 * refetches the match.
 */
const storeFullMatch: WriteEntity<Match> = (state, id, response, isOutdated) => {
  const stored = getOwn(state.entities, id);
  const match = keepNewerAcceptances(response, stored as Match | undefined);
  if (stored && (isOutdated || isOlderVersion(match, stored)))
    shallowMerge(stored, {...match, ...stored});
  else storeEntity(state, id, match);
};

/**
 * Merges a response only if its version is higher than that of the stored match, because events
 * during the request might have stored newer data. A stored match without a version contains only
 * fields from events, so any response with a version is merged.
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

/**
 * Marks the match as accepted by the user, even if `mergeMatch` skips the response because an event
 * with the same version arrived first. Such an event doesn't tell whether this user has accepted.
 */
function mergeCheckInResponse(state: State, action: MatchSucceededAction): void {
  mergeMatch(state, action);
  const checkIn = getOwn(state.entities, action.payload?.id)?.checkIn;
  if (checkIn && action.payload.checkIn?.checkedIn) checkIn.checkedIn = true;
}

/** Stores the responses of mutations that return only the changed fields. */
function mergeChangedFields(state: State, {payload: match}: MatchSucceededAction): void {
  if (!match?.id) return;
  const stored = getOwn(state.entities, match.id);
  if (stored) shallowMerge(stored, match);
  else storeEntity(state, match.id, match);
}

/** Stores the error message from the response, because it explains why the request was rejected. */
function storeServerMessage(state: State, action: FailedAction): void {
  const {payload} = action;
  const body = isApiError(payload) ? (payload.response?.data as {message?: string}) : undefined;
  setRequestError(state, action, body?.message || payload);
}

/** Removes results with only a total score, because they would overwrite the stored rounds. */
function omitSummary({results, ...manualResult}: ManualResult): ManualResult {
  const hasNoRounds = results === undefined || (isRecord(results) && 'score' in results);
  return hasNoRounds ? manualResult : {...manualResult, results};
}

/**
 * Keeps the stored `checkedIn`, which tells whether the signed-in user has accepted the match.
 * Events are the same for all players, so their `checkedIn` can be false although this user has
 * accepted. Only an event with zero acceptances resets the stored value.
 */
function keepOwnCheckIn(match: Match, {checkIn: storedCheckIn}: Match): Match {
  const {checkIn} = match;
  if (!checkIn || !storedCheckIn) return match;
  const checkedIn = checkIn.checkedIn || (storedCheckIn.checkedIn && checkIn.totalCheckedIn !== 0);
  return {...match, checkIn: {...storedCheckIn, ...checkIn, checkedIn}};
}

/**
 * Merges an event into the stored match. If the event is incomplete and has no version, the
 * responses to pending requests are marked as outdated, because they might be older than the event.
 */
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
 * All matches that were fetched or received in events, by id. Events usually contain only the
 * changed fields, while most responses contain the whole match.
 */
export const matches = createDomain('matches', createEntitiesState<Match>(), {
  disableDefaultFailureHandler: true,
})
  .addRequest(requests.getMatch, {
    success: storeOne('id', storeFullMatch),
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

for (const event of events.MERGED_MATCH_EVENTS) {
  matches.addSocket(event.dataActionType, handleMatchEvent);
}
