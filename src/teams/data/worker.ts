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

/** Refetches a changed team if the response didn't contain it, because its event may be missed. */
export function* refetchChangedTeams(): Generator {
  const types = TEAM_MUTATIONS.map(({success}) => success.type);
  yield takeEvery(types, function* ({payload, meta}: TeamMutationAction): Generator {
    if (payload?.guid) return;
    yield putThunk(requests.getTeamV2({teamId: meta.request.args.id}, REFETCH_AFTER_CHANGE));
  });
}
