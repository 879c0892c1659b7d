import zelvanApi from '#/core/rest/zelvanApi';
import {path} from '../championship/api';
import type {ByChampionship} from '../championship/types';
import {CompetitionType} from './types';

const signUp = zelvanApi.createEndpoint('/competition-signup/v1');

interface ByCompetition extends ByChampionship {
  competitionType?: CompetitionType;
}
export interface ByRegistration extends ByCompetition {
  registrationId: string;
}

const get = (
  {competitionType = CompetitionType.CHAMPIONSHIP, championshipId}: ByCompetition,
  ...segments: string[]
) => signUp.get(path(competitionType, championshipId, ...segments));

export const registrationApi = {
  getCompetitionRegistration: (args: ByRegistration) =>
    get(args, 'registrations', args.registrationId),
  getCompetitionRegistrationByUser: (args: ByCompetition & {userId: string}) =>
    get(args, 'players', args.userId, 'registrations'),
  getChampionshipRegistrationProcess: (args: ByCompetition) => get(args, 'process'),
};
