import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {clientTimeNow} from '#/core/time/clock';
import type {BirthDate} from '../session/types';

const DEFAULT_LANGUAGE = 'en';
const ADULT_AGE = 18;

/** Returns the signed-in user's account from the `session` slice. Null if nobody is signed in. */
export const selectAccount = (state: RootState) => state.session;

export const selectCurrentUserId = (state: RootState) => state.session?.guid;
export const selectCurrentUserNickname = (state: RootState) => state.session?.nickname;
export const selectCurrentUserAvatar = (state: RootState) => state.session?.avatar;
export const selectCurrentUserCoverUrl = (state: RootState) => state.session?.cover_image_url;
export const selectCurrentUserEmail = (state: RootState) => state.session?.email;
export const selectEmailVerified = (state: RootState) => state.session?.email_verified;
export const selectIsVerified = (state: RootState) => state.session?.verified;

/** The country in the user's profile. For the user's current country, use `selectGeoCountry`. */
export const selectCurrentUserCountry = (state: RootState) => state.session?.country;
export const selectCurrentCountry = selectCurrentUserCountry;
export const selectCountry = selectCurrentUserCountry;
/** The country from which the user connects, as detected by the platform. */
export const selectGeoCountry = (state: RootState) => state.session?.geolocation?.country_code;

export const selectCurrentUserCity = (state: RootState) => state.session?.city;
export const selectCurrentUserAddress = (state: RootState) => state.session?.address;
export const selectCurrentUserPostalCode = (state: RootState) => state.session?.postal_code;
export const selectCurrentUserFirstname = (state: RootState) => state.session?.firstname;
export const selectCurrentUserLastname = (state: RootState) => state.session?.lastname;
export const selectCurrentUserGender = (state: RootState) => state.session?.gender;
export const selectCurrentUserTimezone = (state: RootState) => state.session?.timezone;
export const selectCurrentUserPhoneNumber = (state: RootState) => state.session?.phone;
export const selectAbout = (state: RootState) => state.session?.about;
export const selectCreatedAt = (state: RootState) => state.session?.created_at;
export const selectBirthDate = (state: RootState) => state.session?.birthdate;

export const selectCurrentUserFlag = (state: RootState) => state.session?.flag || undefined;
export const selectCurrentUserTwitch = (state: RootState) =>
  state.session?.streaming?.twitch_id || undefined;
export const selectCurrentUserActivePartyId = (state: RootState) =>
  state.session?.active_team_id || undefined;

export const selectCurrentUserBalance = (state: RootState) => state.session?.zelvan_points;
export const selectCurrentUserMatchSound = (state: RootState) => state.session?.matching_sound;

/**
 * Returns the language in the account's settings. If the account has no language, returns undefined
 * and not the default language, so that callers can use the phone's language instead.
 */
export const selectDangerouslyLanguage = (state: RootState) => state.session?.settings?.language;
export const selectLanguage = (state: RootState) =>
  selectDangerouslyLanguage(state) || DEFAULT_LANGUAGE;

/** Whether a person is an adult today. Missing parts of the birth date default to today's date. */
export function isAdult({year, month, date}: BirthDate, today: Date): boolean {
  const thisYear = today.getFullYear();
  const thisMonth = today.getMonth() + 1;
  const thisDate = today.getDate();
  const ageThisYear = thisYear - Number(year || thisYear);
  const monthsSinceBirthday = thisMonth - Number(month || thisMonth);
  const daysSinceBirthday = thisDate - Number(date || thisDate);
  if (ageThisYear !== ADULT_AGE) return ageThisYear > ADULT_AGE;
  if (monthsSinceBirthday !== 0) return monthsSinceBirthday > 0;
  return daysSinceBirthday >= 0;
}

export function selectIsAdult(state: RootState): boolean {
  const birthDate = selectBirthDate(state);
  return birthDate ? isAdult(birthDate, new Date(clientTimeNow())) : false;
}

/** Returns the fields that determine whether the user is allowed to see sensitive content. */
export const selectPartialCurrentUserForSensitiveCheck = createSelector(
  [selectCurrentUserCountry, selectGeoCountry, selectBirthDate],
  (country, geoCountry, birthdate) => ({
    country: country ?? '',
    geolocation: {country_code: geoCountry ?? ''},
    birthdate,
  }),
);
