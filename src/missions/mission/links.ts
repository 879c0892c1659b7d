import {CONVERSION_POINTS} from '#/analytics/product/events';
import {selectLanguage} from '#/auth/currentUser/account';
import {getSetting} from '#/core/config/settings';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import {useAppSelector} from '#/core/store/hooks';
import {getZelvanDomain, makeZelvanLink} from '#/core/webSite';

/** A campaign's page on the web site. */
export const useCampaignLink = (id: string): string =>
  makeZelvanLink(`missions/${encodePathSegment(id)}`, useAppSelector(selectLanguage));

/** Memberships are sold on the web site of production alone. */
export function makeUpgradeLink(): string {
  const site = getSetting('__PRODUCTION_DOMAIN__') || getZelvanDomain();
  return `${site}/en/upgrade?cp=${CONVERSION_POINTS.MOBILE_MISSIONS}`;
}
