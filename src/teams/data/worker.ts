import {takeEvery} from 'redux-saga/effects';
import {REFETCH_AFTER_CHANGE, type SucceededAction} from '#/core/requests/types';
import {putThunk} from '#/core/workers/putThunk';
import * as requests from './requests';
import type {TeamRecord} from './types';

const TEAM_MUTATIONS = [
  requests.acceptInviteV2,
  requests.updateMemberRole,
  requests.updateAvatar,
  requests.updateCover,
  requests.updateTeam,
];

type TeamMutationAction = SucceededAction<{id: string}, TeamRecord | undefined>;

/**
 * Refetches a team after a change if the response didn't contain the team. Don't rely on the event
 * that reports the change, because the app might miss it.
 */
export function* refetchChangedTeams(): Generator {
  const types = TEAM_MUTATIONS.map(({success}) => success.type);
  yield takeEvery(types, function* ({payload, meta}: TeamMutationAction): Generator {
    if (payload?.guid) return;
    yield putThunk(requests.getTeamV2({teamId: meta.request.args.id}, REFETCH_AFTER_CHANGE));
  });
}
