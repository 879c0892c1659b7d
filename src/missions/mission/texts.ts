import type {IntlShape} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  getCampaignMissionPartyValue,
  isCampaignMissionForParty,
} from '#/missions/data/campaigns/metadata';
import {
  type CampaignMission,
  type CampaignReward,
  MissionType,
  ValidEntityType,
} from '#/missions/data/campaigns/types';
import {truncateBody} from '#/ui/richtext/textRules';

const SHORT_DESCRIPTION = 200;
const NAMED_PLACES = 2;

export function shortenDescription(description: string): string {
  if (description.length <= SHORT_DESCRIPTION) return description;
  return truncateBody(description, SHORT_DESCRIPTION);
}

function goalOf({type, target}: CampaignMission, {formatMessage}: IntlShape): string {
  const value = target ?? 0;
  if (type === MissionType.Wins) return formatMessage(sharedMessages.winXMatches, {value});
  return type === MissionType.Matches ? formatMessage(sharedMessages.playXMatches, {value}) : '';
}

export function missionTitle(mission: CampaignMission, intl: IntlShape): string {
  const party = isCampaignMissionForParty(mission)
    ? `${intl.formatMessage(sharedMessages.partyMission)} • `
    : '';
  return party + (mission.name || goalOf(mission, intl));
}

/** Where, and with how many, its matches must be played. */
export function missionSubtitle(mission: CampaignMission, {formatMessage}: IntlShape): string {
  const number = getCampaignMissionPartyValue(mission);
  const {type, whitelist} = mission.valid_entities ?? {};
  if (type !== ValidEntityType.Custom || !whitelist) {
    return number
      ? formatMessage(sharedMessages.playInAnyZELVANMatchmakingWithAPartyOfXOrMore, {number})
      : formatMessage(sharedMessages.playInAnyZELVANMatchmaking);
  }
  if (whitelist.length === 0) return '';
  const further = whitelist.length - NAMED_PLACES;
  const places = {
    name: whitelist
      .slice(0, NAMED_PLACES)
      .map(({name}) => name)
      .join(' • '),
    hasMore: further > 0 ? formatMessage(sharedMessages.plusXMore, {number: further}) : '',
  };
  const text = number
    ? formatMessage(sharedMessages.playInXWithAPartyOfXOrMore, {...places, number})
    : formatMessage(sharedMessages.playInXX, places);
  return text.replace(/ {2,}/g, ' ').trim();
}

export const rewardTitle = (
  {code, item, competition_entry, points}: CampaignReward,
  {formatMessage}: IntlShape,
): string =>
  code?.partner?.name ||
  item?.name ||
  competition_entry?.name ||
  formatMessage(sharedMessages.xZelvanPoints, {value: points?.amount ?? 0});
