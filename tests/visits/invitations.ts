/*
 * Opens the invitation screen with three codes: two show who sent the invitation, one shows
 * 'Invalid link'.
 */
import type {Visits} from '../visit';

export const visits: Visits = {
  AcceptInvite: [
    {params: () => ({inviteCode: 'inner-circle'}), shows: 'Mirelle has invited you to join'},
    {params: () => ({inviteCode: 'winter-cup'}), shows: 'PaperTiger has invited you to join'},
    {params: () => ({inviteCode: 'unheard-of'}), shows: 'Invalid link'},
  ],
};
