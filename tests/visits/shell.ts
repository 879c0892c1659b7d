import type {Visits} from '../visit';

export const visits: Visits = {
  Menu: {shows: 'demo'},
  NotificationPermissions: {params: () => ({isForcedOpen: true}), shows: 'Continue'},
  Notifications: {shows: / ago$/},
  // This screen immediately opens another screen, so there is no text to wait for.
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
