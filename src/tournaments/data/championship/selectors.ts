/*
 * Reads championships from the store, from whole records down to single nested values.
 * `selectChampionship` finds the record by `championshipId`, and the property selectors are
 * stacked on it, each taking one step deeper. Values that need a calculation go through
 * `makeChampionshipSelector` instead. `selectIsStatusFromEvent` is the exception, as it reads the
 * slice's `newerChanges` directly.
 */
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {getChampionshipFormat} from './constants/formats';
import type {Championship, JoinChecks, WithChampionshipId} from './types';

/**
 * The first argument names the slice of the store and the second the prop that holds the ID.
 * Nearly every selector below depends on this one.
 */
export const selectChampionship = makeEntitySelector('championship', 'championshipId');

const makeChampionshipPropSelector = makeRecordPropSelector(selectChampionship);
export const selectName = makeChampionshipPropSelector('name');
export const selectDescription = makeChampionshipPropSelector('description');
export const selectGame = makeChampionshipPropSelector('game');
export const selectStatus = makeChampionshipPropSelector('status');
export const selectType = makeChampionshipPropSelector('type');
export const selectTags = makeChampionshipPropSelector('tags');
export const selectRegion = makeChampionshipPropSelector('region');
export const selectRankingType = makeChampionshipPropSelector('rankingType');
export const selectRegistrationMode = makeChampionshipPropSelector('registrationMode');
export const selectSlots = makeChampionshipPropSelector('slots');
export const selectCurrentSubscriptions = makeChampionshipPropSelector('currentSubscriptions');
export const selectParticipants = makeChampionshipPropSelector('participants');
export const selectChampionshipStart = makeChampionshipPropSelector('championshipStart');
export const selectChampionshipSubscriptionStart =
  makeChampionshipPropSelector('subscriptionStart');
export const selectChampionshipSubscriptionEnd = makeChampionshipPropSelector('subscriptionEnd');
/**
 * Reads the same property as `selectChampionshipSubscriptionEnd`, so both must change if the
 * property is renamed.
 */
export const selectSubscriptionEnd = makeChampionshipPropSelector('subscriptionEnd');
export const selectCheckInStart = makeChampionshipPropSelector('checkinStart');
export const selectCheckInClear = makeChampionshipPropSelector('checkinClear');
export const selectCheckInEnabled = makeChampionshipPropSelector('checkinEnabled');
export const selectTotalRounds = makeChampionshipPropSelector('totalRounds');
export const selectTotalGroups = makeChampionshipPropSelector('totalGroups');
export const selectChampionshipGroups = makeChampionshipPropSelector('groups');
export const selectCoverImage = makeChampionshipPropSelector('coverImage');
export const selectSensitive = makeChampionshipPropSelector('sensitive');
export const selectAcRequired = makeChampionshipPropSelector('acRequired');
/**
 * The property behind this is `calculateElo`, not a name with "enabled" in it.
 */
export const selectChampionshipEloEnabled = makeChampionshipPropSelector('calculateElo');
export const selectOrganizerId = makeChampionshipPropSelector('organizerId');
export const selectRulesId = makeChampionshipPropSelector('rulesId');
export const selectSubstitutionConfiguration = makeChampionshipPropSelector(
  'substitutionConfiguration',
);
/**
 * This selector and the next two return whole objects. They are also the base for the selectors of
 * single settings further down.
 */
export const selectJoinChecks = makeChampionshipPropSelector('joinChecks');
export const selectPrizeConfiguration = makeChampionshipPropSelector('prizeConfiguration');
export const selectQueueConfiguration = makeChampionshipPropSelector('queueConfiguration');

/**
 * Shows the pattern for nested records: a selector for the outer object goes in, and a function
 * that makes selectors for its properties comes out. `selectOrganizerName` thus goes from the
 * championship to `organizer` and then to `name`.
 */
const makeOrganizerPropSelector = makeRecordPropSelector(makeChampionshipPropSelector('organizer'));
export const selectOrganizerName = makeOrganizerPropSelector('name');

const makeScreeningPropSelector = makeRecordPropSelector(makeChampionshipPropSelector('screening'));
export const selectScreeningId = makeScreeningPropSelector('id');
export const selectScreeningEnabled = makeScreeningPropSelector('enabled');

const makeMatchConfigurationPropSelector = makeRecordPropSelector(
  makeChampionshipPropSelector('matchConfiguration'),
);
/**
 * Returns only the `overview` part of `matchConfiguration`, not the whole object. The selectors
 * for team size, Elo mode and game type start from here, so pointing this at another property
 * would break them.
 */
export const selectMatchConfiguration = makeMatchConfigurationPropSelector('overview');
export const selectMatchConfigurationTree = makeMatchConfigurationPropSelector('tree');

const makeMatchOverviewPropSelector = makeRecordPropSelector(selectMatchConfiguration);
/**
 * The keys inside the overview are written in snake case, unlike the championship's own
 * properties. The full path here is `matchConfiguration.overview.team_size`.
 */
export const selectChampionshipTeamSize = makeMatchOverviewPropSelector('team_size');
export const selectChampionshipEloMode = makeMatchOverviewPropSelector('elo_mode');
export const selectChampionshipGameType = makeMatchOverviewPropSelector('game_type');
/**
 * The key `en` is fixed, so this gives the English label whatever language the app is using.
 */
export const selectGameModeLabel = makeRecordPropSelector(makeMatchOverviewPropSelector('label'))(
  'en',
);

const makeJoinChecksPropSelector = makeRecordPropSelector(selectJoinChecks);
export const selectMinSkillLevel = makeJoinChecksPropSelector('minSkillLevel');
export const selectMaxSkillLevel = makeJoinChecksPropSelector('maxSkillLevel');
export const selectMemberships = makeJoinChecksPropSelector('memberships');
export const selectWhiteListCountries = makeJoinChecksPropSelector('whitelistGeoCountries');
export const selectCheckRegion = makeJoinChecksPropSelector('checkRegion');

const makePrizeConfigurationPropSelector = makeRecordPropSelector(selectPrizeConfiguration);
export const selectPrizes = makePrizeConfigurationPropSelector('prizes');
export const selectZelvanPoints = makePrizeConfigurationPropSelector('zelvanPoints');

const makeQueueConfigurationPropSelector = makeRecordPropSelector(selectQueueConfiguration);
/**
 * The property names differ from the selector names in this group: availability is stored as
 * `allowedQueueJoin`, and the times as `queueJoinStart` and `queueJoinEnd`.
 */
export const selectIsQueueAvailable = makeQueueConfigurationPropSelector('allowedQueueJoin');
export const selectIsSoloJoinOnly = makeQueueConfigurationPropSelector('soloJoinOnly');
export const selectQueueStartTime = makeQueueConfigurationPropSelector('queueJoinStart');
export const selectQueueEndTime = makeQueueConfigurationPropSelector('queueJoinEnd');

/**
 * Makes a selector from a function of the whole championship. That function must cope with
 * `undefined`, because the championship may not be in the store and `championshipId` may be
 * missing from the props. Nothing is cached: `getValue` runs on every call, so a function that
 * builds an object returns a new reference each time.
 */
const makeChampionshipSelector =
  <T>(getValue: (championship?: Championship) => T) =>
  (state: RootState, props: Partial<WithChampionshipId>): T =>
    getValue(selectChampionship(state, props));

/** Whether an event has set the status since the championship was last requested. */
export const selectIsStatusFromEvent = (state: RootState, {championshipId}: WithChampionshipId) =>
  getOwn(state.championship.newerChanges, championshipId)?.status !== undefined;

/** A championship without `roles` has no chat, even if `chatEnabled` is set. */
export const selectIsChatEnabled = makeChampionshipSelector(
  championship => championship?.roles && Boolean(championship.chatEnabled),
);
/**
 * `Boolean` turns a missing championship or configuration into `false`, so callers can't tell
 * "disabled" from "not loaded".
 */
export const selectIsCoachEnabled = makeChampionshipSelector(championship =>
  Boolean(championship?.coachesConfiguration?.enabled),
);
/**
 * Not the opposite of `selectIsTeamChampionship`: both are `false` while the championship isn't
 * loaded, so neither should be replaced by negating the other.
 */
export const selectIsSoloChampionship = makeChampionshipSelector(
  championship => championship?.rankingType === 'solo',
);
export const selectIsTeamChampionship = makeChampionshipSelector(
  championship => championship?.rankingType === 'team',
);
/**
 * Has three results. Without a type it returns `undefined`, and this check must come first,
 * because `getChampionshipFormat` would otherwise fall back to the default format and the answer
 * would be `false`. With a type, `stage` gives `true`, while `swiss` gives `false` because its
 * format doesn't set `isFfa`. A type that the app doesn't know also gives `false`, through the
 * default format.
 */
export const selectIsFFAChampionship = makeChampionshipSelector(championship =>
  championship?.type ? Boolean(getChampionshipFormat(championship.type).isFfa) : undefined,
);
/**
 * `Array.isArray` covers both a missing championship and missing tags, so the result is a real
 * boolean and `includes` is never called on `undefined`.
 */
export const selectIsPreRegistrationEnabled = makeChampionshipSelector(
  championship =>
    Array.isArray(championship?.tags) && championship.tags.includes('PRE_REGISTRATION'),
);

/**
 * Selects the requirements for viewing a sensitive championship. They don't include a game account,
 * because players need it only for joining. Returns a new object on every call, so components must
 * compare it with `shallowEqual`.
 */
export const selectJoinChecksForSensitiveChampionship = makeChampionshipSelector(
  (championship): JoinChecks | null | undefined =>
    championship?.joinChecks && {
      ...championship.joinChecks,
      sensitive: true,
      checkGame: false,
      game: '',
      region: '',
    },
);
