/*
 * Sends the GET requests for a competition's registrations, found by registration ID or by player,
 * and for its registration process. All three go through one helper, so the competition type and
 * ID are put in front of the remaining path segments in a single place.
 */
import zelvanApi from '#/core/rest/zelvanApi';
import {buildPath} from '../championship/api';
import type {WithChampionshipId} from '../championship/types';
import {CompetitionType} from './types';

const signUpService = zelvanApi.createEndpoint('/competition-signup/v1');

interface CompetitionArgs extends WithChampionshipId {
  competitionType?: CompetitionType;
}
export interface RegistrationArgs extends CompetitionArgs {
  registrationId: string;
}

/**
 * Without a `competitionType`, the path is built for `CHAMPIONSHIP`, so callers that only know a
 * championship ID can leave it out.
 */
const getFromSignUpService = (
  {competitionType = CompetitionType.CHAMPIONSHIP, championshipId}: CompetitionArgs,
  ...segments: string[]
) => signUpService.get(buildPath(competitionType, championshipId, ...segments));

export const registrationApi = {
  getCompetitionRegistration: (args: RegistrationArgs) =>
    getFromSignUpService(args, 'registrations', args.registrationId),
  getCompetitionRegistrationByUser: (args: CompetitionArgs & {userId: string}) =>
    getFromSignUpService(args, 'players', args.userId, 'registrations'),
  getChampionshipRegistrationProcess: (args: CompetitionArgs) =>
    getFromSignUpService(args, 'process'),
};
