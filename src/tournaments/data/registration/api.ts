import zelvanApi from '#/core/rest/zelvanApi';
import {path} from '../championship/api';
import type {WithChampionshipId} from '../championship/types';
import {CompetitionType} from './types';

const signUp = zelvanApi.createEndpoint('/competition-signup/v1');

interface CompetitionArgs extends WithChampionshipId {
  competitionType?: CompetitionType;
}
export interface RegistrationArgs extends CompetitionArgs {
  registrationId: string;
}

const get = (
  {competitionType = CompetitionType.CHAMPIONSHIP, championshipId}: CompetitionArgs,
  ...segments: string[]
) => signUp.get(path(competitionType, championshipId, ...segments));

export const registrationApi = {
  getCompetitionRegistration: (args: RegistrationArgs) =>
    get(args, 'registrations', args.registrationId),
  getCompetitionRegistrationByUser: (args: CompetitionArgs & {userId: string}) =>
    get(args, 'players', args.userId, 'registrations'),
  getChampionshipRegistrationProcess: (args: CompetitionArgs) => get(args, 'process'),
};
