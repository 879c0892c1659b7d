import type {Visits} from '../visit';

export const visits: Visits = {
  Menu: {shows: 'demo'},
  NotificationPermissions: {params: () => ({isForcedOpen: true}), shows: 'Continue'},
  Notifications: {shows: / ago$/},
  // It leads on at once.
  RoutingScreen: {params: () => ({type: 'hub', id: '1'})},
  Storybook: [
    {shows: 'Buttons'},
    {params: () => ({screen: 'Headers'}), shows: 'Cancel'},
    {
      params: () => ({screen: 'ActionSheet'}),
      presses: [['Open action sheet with icons', 'What next?']],
    },
  ],
  Turnstile: {shows: 'Close'},
  VerifyEmail: {shows: 'Verify your email address'},
};
