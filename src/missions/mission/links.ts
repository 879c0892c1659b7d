import {CONVERSION_POINTS} from '#/analytics/product/events';
import {selectLanguage} from '#/auth/currentUser/account';
import {setting} from '#/core/config/settings';
import {pathSegment} from '#/core/rest/pathSegment';
import {useAppSelector} from '#/core/store/hooks';
import {getZelvanDomain, makeZelvanLink} from '#/core/webSite';

/** A campaign's page on the web site. */
export const useCampaignLink = (id: string): string =>
  makeZelvanLink(`missions/${pathSegment(id)}`, useAppSelector(selectLanguage));

/** Memberships are sold on the web site of production alone. */
export function makeUpgradeLink(): string {
  const site = setting('__PRODUCTION_DOMAIN__') || getZelvanDomain();
  return `${site}/en/upgrade?cp=${CONVERSION_POINTS.MOBILE_MISSIONS}`;
}
