import {CONVERSION_POINTS} from '#/analytics/product/events';
import {selectLanguage} from '#/auth/currentUser/account';
import {getSetting} from '#/core/config/settings';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import {useAppSelector} from '#/core/store/hooks';
import {getZelvanDomain, makeZelvanLink} from '#/core/webSite';

/** Returns the URL of a campaign's page on the website. */
export const useCampaignLink = (id: string): string =>
  makeZelvanLink(`missions/${encodePathSegment(id)}`, useAppSelector(selectLanguage));

/**
 * Returns the URL for buying a membership. Test builds use the production website too, because
 * memberships are sold only there.
 */
export function makeUpgradeLink(): string {
  const site = getSetting('__PRODUCTION_DOMAIN__') || getZelvanDomain();
  return `${site}/en/upgrade?cp=${CONVERSION_POINTS.MOBILE_MISSIONS}`;
}
