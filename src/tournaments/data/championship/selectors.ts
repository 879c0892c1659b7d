import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {getChampionshipFormat} from './constants/formats';
import type {Championship, JoinChecks, WithChampionshipId} from './types';

export const selectChampionship = makeEntitySelector('championship', 'championshipId');

const field = makeRecordPropSelector(selectChampionship);
export const selectName = field('name');
export const selectDescription = field('description');
export const selectGame = field('game');
export const selectStatus = field('status');
export const selectType = field('type');
export const selectTags = field('tags');
export const selectRegion = field('region');
export const selectRankingType = field('rankingType');
export const selectRegistrationMode = field('registrationMode');
export const selectSlots = field('slots');
export const selectCurrentSubscriptions = field('currentSubscriptions');
export const selectParticipants = field('participants');
export const selectChampionshipStart = field('championshipStart');
export const selectChampionshipSubscriptionStart = field('subscriptionStart');
export const selectChampionshipSubscriptionEnd = field('subscriptionEnd');
export const selectSubscriptionEnd = field('subscriptionEnd');
export const selectCheckInStart = field('checkinStart');
export const selectCheckInClear = field('checkinClear');
export const selectCheckInEnabled = field('checkinEnabled');
export const selectTotalRounds = field('totalRounds');
export const selectTotalGroups = field('totalGroups');
export const selectChampionshipGroups = field('groups');
export const selectCoverImage = field('coverImage');
export const selectSensitive = field('sensitive');
export const selectAcRequired = field('acRequired');
export const selectChampionshipEloEnabled = field('calculateElo');
export const selectOrganizerId = field('organizerId');
export const selectRulesId = field('rulesId');
export const selectSubstitutionConfiguration = field('substitutionConfiguration');
export const selectJoinChecks = field('joinChecks');
export const selectPrizeConfiguration = field('prizeConfiguration');
export const selectQueueConfiguration = field('queueConfiguration');

const organizer = makeRecordPropSelector(field('organizer'));
export const selectOrganizerName = organizer('name');

const screening = makeRecordPropSelector(field('screening'));
export const selectScreeningId = screening('id');
export const selectScreeningEnabled = screening('enabled');

const matchConfiguration = makeRecordPropSelector(field('matchConfiguration'));
export const selectMatchConfiguration = matchConfiguration('overview');
export const selectMatchConfigurationTree = matchConfiguration('tree');

const overview = makeRecordPropSelector(selectMatchConfiguration);
export const selectChampionshipTeamSize = overview('team_size');
export const selectChampionshipEloMode = overview('elo_mode');
export const selectChampionshipGameType = overview('game_type');
export const selectGameModeLabel = makeRecordPropSelector(overview('label'))('en');

const joinChecks = makeRecordPropSelector(selectJoinChecks);
export const selectMinSkillLevel = joinChecks('minSkillLevel');
export const selectMaxSkillLevel = joinChecks('maxSkillLevel');
export const selectMemberships = joinChecks('memberships');
export const selectWhiteListCountries = joinChecks('whitelistGeoCountries');
export const selectCheckRegion = joinChecks('checkRegion');

const prizeConfiguration = makeRecordPropSelector(selectPrizeConfiguration);
export const selectPrizes = prizeConfiguration('prizes');
export const selectZelvanPoints = prizeConfiguration('zelvanPoints');

const queueConfiguration = makeRecordPropSelector(selectQueueConfiguration);
export const selectIsQueueAvailable = queueConfiguration('allowedQueueJoin');
export const selectIsSoloJoinOnly = queueConfiguration('soloJoinOnly');
export const selectQueueStartTime = queueConfiguration('queueJoinStart');
export const selectQueueEndTime = queueConfiguration('queueJoinEnd');

const derive =
  <T>(read: (championship?: Championship) => T) =>
  (state: RootState, props: Partial<WithChampionshipId>): T =>
    read(selectChampionship(state, props));

export const selectIsChatEnabled = derive(record => record?.roles && Boolean(record.chatEnabled));
export const selectIsCoachEnabled = derive(record =>
  Boolean(record?.coachesConfiguration?.enabled),
);
export const selectIsSoloChampionship = derive(record => record?.rankingType === 'solo');
export const selectIsTeamChampionship = derive(record => record?.rankingType === 'team');
export const selectIsFFAChampionship = derive(record =>
  record?.type ? Boolean(getChampionshipFormat(record.type).isFfa) : undefined,
);
export const selectIsPreRegistrationEnabled = derive(
  record => Array.isArray(record?.tags) && record.tags.includes('PRE_REGISTRATION'),
);

/** What a visitor must meet to look at it: no game is needed for that. A new record at every call. */
export const selectJoinChecksForSensitiveChampionship = derive(
  (record): JoinChecks | null | undefined =>
    record?.joinChecks && {
      ...record.joinChecks,
      sensitive: true,
      checkGame: false,
      game: '',
      region: '',
    },
);
