import {DateTime} from 'luxon';
import type {RootState} from '#/app/rootReducer';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {makeEntitySelector} from '#/core/store/recordStoreHelpers';
import {clientTimeNow} from '#/core/time/clock';
import type {InviteRecord} from './types';

export const createInviteSelectEntityListByRequest = createSelectEntityListByRequest<InviteRecord>;

export const selectInviteById = makeEntitySelector('invites', 'inviteId');

export const selectInviteByCode = (state: RootState, {code}: {code?: string}) =>
  code ? Object.values(state.invites.entities).find(invite => invite.code === code) : undefined;

/** If the server's time is known, pass it as `now`, because a phone's clock might be days off. */
export const getIsInviteExpired = (invite?: InviteRecord, now = clientTimeNow()): boolean =>
  DateTime.fromISO(invite?.expiredAt ?? '').toMillis() < now;
