import {CONVERSION_POINTS} from '#/analytics/product/events';
import {selectLanguage} from '#/auth/currentUser/account';
import {pathSegment} from '#/core/rest/pathSegment';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';

/** A campaign's page on the web site. */
export const useCampaignLink = (id: string): string =>
  makeZelvanLink(`missions/${pathSegment(id)}`, useAppSelector(selectLanguage));

export const makeUpgradeLink = (): string =>
  makeZelvanLink(`upgrade?cp=${CONVERSION_POINTS.MOBILE_MISSIONS}`);
