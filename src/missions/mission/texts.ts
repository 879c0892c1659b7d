/*
 * Builds the texts for missions and rewards from campaign data and translated messages. The title
 * functions prefer a name from the data and fall back to a generated text. Fields can be absent,
 * so a missing target or amount counts as 0, and a goal of another type than wins or matches gives
 * an empty string.
 */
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

const MAX_SHORT_DESCRIPTION = 200;
const MAX_NAMED_PLACES = 2;

export function shortenDescription(description: string): string {
  // The limit is inclusive: 200 characters stay as they are, 201 are shortened.
  if (description.length <= MAX_SHORT_DESCRIPTION) return description;
  return truncateBody(description, MAX_SHORT_DESCRIPTION);
}

function getGoalText({type, target}: CampaignMission, {formatMessage}: IntlShape): string {
  const value = target ?? 0;
  if (type === MissionType.Wins) return formatMessage(sharedMessages.winXMatches, {value});
  return type === MissionType.Matches ? formatMessage(sharedMessages.playXMatches, {value}) : '';
}

export function getMissionTitle(mission: CampaignMission, intl: IntlShape): string {
  const partyPrefix = isCampaignMissionForParty(mission)
    ? `${intl.formatMessage(sharedMessages.partyMission)} • `
    : '';
  return partyPrefix + (mission.name || getGoalText(mission, intl));
}

/** Describes where a mission's matches must be played, and with how many party members. */
export function getMissionSubtitle(mission: CampaignMission, {formatMessage}: IntlShape): string {
  const partySize = getCampaignMissionPartyValue(mission);
  const {type, whitelist} = mission.valid_entities ?? {};
  if (type !== ValidEntityType.Custom || !whitelist) {
    return partySize
      ? formatMessage(sharedMessages.playInAnyZELVANMatchmakingWithAPartyOfXOrMore, {
          number: partySize,
        })
      : formatMessage(sharedMessages.playInAnyZELVANMatchmaking);
  }
  // An empty whitelist names no place, so there is no sentence to show. A missing whitelist was
  // handled above as any matchmaking.
  if (whitelist.length === 0) return '';
  // Zero or negative for up to two places, which leaves `hasMore` empty. Five places give 3.
  const hiddenPlaceCount = whitelist.length - MAX_NAMED_PLACES;
  const placeValues = {
    name: whitelist
      .slice(0, MAX_NAMED_PLACES)
      .map(({name}) => name)
      .join(' • '),
    hasMore:
      hiddenPlaceCount > 0
        ? formatMessage(sharedMessages.plusXMore, {number: hiddenPlaceCount})
        : '',
  };
  const text = partySize
    ? formatMessage(sharedMessages.playInXWithAPartyOfXOrMore, {...placeValues, number: partySize})
    : formatMessage(sharedMessages.playInXX, placeValues);
  // An empty `hasMore` can leave a double space inside the message or a space at its end.
  return text.replace(/ {2,}/g, ' ').trim();
}

export const getRewardTitle = (
  {code, item, competition_entry, points}: CampaignReward,
  {formatMessage}: IntlShape,
): string =>
  code?.partner?.name ||
  item?.name ||
  competition_entry?.name ||
  formatMessage(sharedMessages.xZelvanPoints, {value: points?.amount ?? 0});
