/*
 * Visits the account screen and the individual settings, none of which need params. On the account
 * screen the order of presses matters: 'Delete Account' asks for the password, and 'Cancel' then
 * returns to the personal details. The nickname screen may show either of two texts.
 */
import type {Visits} from '../visit';

export const visits: Visits = {
  Account: {
    shows: 'demo@players.test',
    presses: [
      ['Delete Account', 'Password'],
      ['Cancel', 'Personal Details'],
    ],
  },
  SettingsAbout: {shows: 'Privacy policy'},
  SettingsAddress: {shows: 'Finland'},
  SettingsBirthday: {shows: 'March', presses: [['March', 'April']]},
  SettingsContentPreferences: {shows: 'Filter sensitive content'},
  SettingsCountry: {shows: 'Albania'},
  SettingsEmail: {shows: 'Confirm password'},
  SettingsGender: {shows: 'Female'},
  SettingsLanguage: {shows: 'English'},
  SettingsName: {shows: 'Last Name'},
  SettingsNickname: {shows: /Save changes|Your nickname can be changed/},
  SettingsNotifications: {shows: 'Enables notifications on your phone'},
  SettingsSound: {shows: 'Large crowd'},
  SettingsTimezone: {shows: /Kathmandu/},
};
