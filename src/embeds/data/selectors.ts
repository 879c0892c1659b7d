import type {RootState} from '#/app/rootReducer';
import {makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {isChampionship, isHub} from './schema';
import type {EmbedData, EmbedRecord} from './types';

type Link = {url: string};

export const selectEmbed = (state: RootState, {url}: Link): EmbedRecord | undefined =>
  state.embeds[url];

const select = makeRecordPropSelector(selectEmbed);

export const selectEmbedUrl = select('url');
export const selectEmbedTitle = select('title');
export const selectEmbedDescription = select('description');
export const selectEmbedImage = select('image');
export const selectEmbedPreviewImage = select('preview_image');
export const selectEmbedProviderIcon = select('icon');
export const selectEmbedProviderName = select('provider_name');
export const selectEmbedMobileUrl = select('mobile_url');
export const selectIsEmbedHtmlVideo = select('html_is_video');
export const selectEmbedHtml = select('__html');
export const selectEmbedByteSize = select('bytes');
export const selectEmbedData = select('data');

export const selectIsInternalEmbed = (state: RootState, link: Link): boolean =>
  selectEmbed(state, link)?.internal === true && Boolean(selectEmbedData(state, link));

const selectData =
  <Key extends keyof EmbedData>(key: Key) =>
  (state: RootState, link: Link) =>
    selectEmbedData(state, link)?.[key];

/** A field that only some kinds of competitions have; false for the others. */
const selectDataOf =
  <Key extends keyof EmbedData>(isKind: (data?: EmbedData | null) => boolean, key: Key) =>
  (state: RootState, link: Link) => {
    const data = selectEmbedData(state, link);
    return isKind(data) && data?.[key];
  };

// The data of a competition of the platform.
export const selectCompetitionEmbedData = selectEmbedData;
export const selectInternalEmbedId = selectData('id');
export const selectInternalEmbedDataType = selectData('data_type');
export const selectInternalEmbedName = selectData('name');
export const selectInternalEmbedAvatar = selectData('avatar');
export const selectInternalEmbedCoverImage = selectData('cover_image');
export const selectInternalEmbedGame = selectData('game');
export const selectInternalEmbedOrganizerId = selectData('organizer_id');
export const selectInternalEmbedOrganizerName = selectData('organizer_name');
export const selectInternalEmbedIsPartner = selectData('partner');
export const selectInternalEmbedRegion = selectData('region');
export const selectInternalEmbedPrizeZelvanPointsTotal = selectData('prize_zelvan_point_total');
export const selectInternalEmbedCurrentPlayerJoined = selectDataOf(isHub, 'current_player_joined');
export const selectInternalEmbedSlot = selectDataOf(isChampionship, 'slot');
export const selectInternalEmbedStartDate = selectDataOf(isChampionship, 'start_date');

// The data of a video.
export const selectVideoEmbedData = selectEmbedData;
export const selectVideoEmbedId = selectData('id');
export const selectVideoEmbedUrl = (state: RootState, link: Link) =>
  selectVideoEmbedData(state, link)?.url ?? selectVideoEmbedData(state, link)?.url_embed;
export const selectVideoEmbedPreviewImage = selectData('preview_image');
export const selectVideoEmbedPlatform = selectData('platform');
export const selectVideoEmbedCreatedAt = selectData('created_at');
export const selectVideoEmbedNumberOfViews = selectData('number_of_views');
export const selectVideoEmbedGame = selectData('game');

const selectPartyField =
  (party: 'competition' | 'entity', key: 'id' | 'name' | 'type') =>
  (state: RootState, link: Link) =>
    selectVideoEmbedData(state, link)?.[party]?.[key];

export const selectVideoEmbedCompetitionId = selectPartyField('competition', 'id');
export const selectVideoEmbedCompetitionName = selectPartyField('competition', 'name');
export const selectVideoEmbedCompetitionType = selectPartyField('competition', 'type');
export const selectVideoEmbedEntityId = selectPartyField('entity', 'id');
export const selectVideoEmbedEntityName = selectPartyField('entity', 'name');
export const selectVideoEmbedEntityType = selectPartyField('entity', 'type');
