import {drawnArea} from './drawnArea';

/** Tournaments, with the teams and hubs that lead to them. */
export const tournaments = drawnArea({
  pages: ['Championship', 'MyTournaments', 'Hubs', 'Hub', 'Teams', 'Team', 'TeamManage'],
  presses: [
    ...['Join', 'Join hub', 'Join tournament', 'Leave', 'Leave hub', 'Leave tournament', 'Confirm'],
    ...['Check-in', 'Accept', 'Accept invitation', 'Decline', 'Save', 'Yes', 'Retry'],
  ],
  others: ['tournaments/', 'hubs/', 'teams/'],
});
