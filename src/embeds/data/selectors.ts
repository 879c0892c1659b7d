/*
 * Reads the stored metadata of a link. Callers pass an object with the requested URL,
 * `selectEmbed` finds the record, and the other selectors read a field of that record or of its
 * nested `data`. Hubs, tournaments and videos share the shape of `data`, so selectors for
 * different kinds can read the same key. Without a stored record, the plain field selectors return
 * undefined, while those that check a kind return false.
 */
import type {RootState} from '#/app/rootReducer';
import {makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {isChampionship, isHub} from './schema';
import type {EmbedData, EmbedRecord} from './types';

type WithUrl = {url: string};

export const selectEmbed = (state: RootState, {url}: WithUrl): EmbedRecord | undefined =>
  state.embeds[url];

const makeEmbedFieldSelector = makeRecordPropSelector(selectEmbed);

export const selectEmbedUrl = makeEmbedFieldSelector('url');
export const selectEmbedTitle = makeEmbedFieldSelector('title');
export const selectEmbedDescription = makeEmbedFieldSelector('description');
export const selectEmbedImage = makeEmbedFieldSelector('image');
export const selectEmbedPreviewImage = makeEmbedFieldSelector('preview_image');
export const selectEmbedProviderIcon = makeEmbedFieldSelector('icon');
export const selectEmbedProviderName = makeEmbedFieldSelector('provider_name');
export const selectEmbedMobileUrl = makeEmbedFieldSelector('mobile_url');
export const selectIsEmbedHtmlVideo = makeEmbedFieldSelector('html_is_video');
export const selectEmbedHtml = makeEmbedFieldSelector('__html');
export const selectEmbedByteSize = makeEmbedFieldSelector('bytes');
export const selectEmbedData = makeEmbedFieldSelector('data');

/**
 * Needs both the flag and the nested object, so a true result means that `data` can be read. A
 * record with `internal: true` but null or missing `data` gives false.
 */
export const selectIsInternalEmbed = (state: RootState, link: WithUrl): boolean =>
  selectEmbed(state, link)?.internal === true && Boolean(selectEmbedData(state, link));

/**
 * Takes the key first, so that each selector keeps the type of its own field. A missing record and
 * a null `data` both end in undefined.
 */
const makeDataFieldSelector =
  <Key extends keyof EmbedData>(key: Key) =>
  (state: RootState, link: WithUrl) =>
    selectEmbedData(state, link)?.[key];

/**
 * Creates a selector for a field that exists for only one kind of page, either hubs or tournaments.
 * For links to other pages, the selector returns false.
 */
const makeKindFieldSelector =
  <Key extends keyof EmbedData>(isKind: (data?: EmbedData | null) => boolean, key: Key) =>
  (state: RootState, link: WithUrl) => {
    // With `data_type` "hub", 5 members and a `slot` of 16, the member count is 5 but the slot is
    // false. If the kind matches and the field is missing, the result is undefined, so callers
    // have to expect both. A count of 0 is returned as 0.
    const data = selectEmbedData(state, link);
    return isKind(data) && data?.[key];
  };

// Fields of a link to a hub or tournament of the platform
export const selectCompetitionEmbedData = selectEmbedData;
export const selectInternalEmbedId = makeDataFieldSelector('id');
export const selectInternalEmbedDataType = makeDataFieldSelector('data_type');
export const selectInternalEmbedName = makeDataFieldSelector('name');
export const selectInternalEmbedAvatar = makeDataFieldSelector('avatar');
export const selectInternalEmbedCoverImage = makeDataFieldSelector('cover_image');
export const selectInternalEmbedGame = makeDataFieldSelector('game');
export const selectInternalEmbedOrganizerId = makeDataFieldSelector('organizer_id');
export const selectInternalEmbedOrganizerName = makeDataFieldSelector('organizer_name');
export const selectInternalEmbedIsPartner = makeDataFieldSelector('partner');
export const selectInternalEmbedRegion = makeDataFieldSelector('region');
export const selectInternalEmbedPrizeZelvanPointsTotal = makeDataFieldSelector(
  'prize_zelvan_point_total',
);
/** Returns the number of members of a hub. */
export const selectInternalEmbedCurrentPlayerJoined = makeKindFieldSelector(
  isHub,
  'current_player_joined',
);
/** Returns the number of places in a tournament. */
export const selectInternalEmbedSlot = makeKindFieldSelector(isChampionship, 'slot');
/**
 * Rule out false and undefined before using this as a time. The number is in seconds, so a
 * JavaScript date needs it multiplied by 1000.
 */
export const selectInternalEmbedStartDate = makeKindFieldSelector(isChampionship, 'start_date');

// Fields of a link to a video
export const selectVideoEmbedData = selectEmbedData;
/**
 * Reads the same `data.id` as `selectInternalEmbedId`. Neither one checks the kind of page.
 */
export const selectVideoEmbedId = makeDataFieldSelector('id');
export const selectVideoEmbedUrl = (state: RootState, link: WithUrl) =>
  selectVideoEmbedData(state, link)?.url ?? selectVideoEmbedData(state, link)?.url_embed;
export const selectVideoEmbedPreviewImage = makeDataFieldSelector('preview_image');
export const selectVideoEmbedPlatform = makeDataFieldSelector('platform');
export const selectVideoEmbedCreatedAt = makeDataFieldSelector('created_at');
export const selectVideoEmbedNumberOfViews = makeDataFieldSelector('number_of_views');
export const selectVideoEmbedGame = makeDataFieldSelector('game');

/** Creates a selector for one field of a video's `competition` or `entity` (the publisher). */
const makePartyFieldSelector =
  (party: 'competition' | 'entity', key: 'id' | 'name' | 'type') =>
  (state: RootState, link: WithUrl) =>
    selectVideoEmbedData(state, link)?.[party]?.[key];

/**
 * If `competition` is missing or null, these three return undefined. The publisher's fields below
 * don't depend on it.
 */
export const selectVideoEmbedCompetitionId = makePartyFieldSelector('competition', 'id');
export const selectVideoEmbedCompetitionName = makePartyFieldSelector('competition', 'name');
export const selectVideoEmbedCompetitionType = makePartyFieldSelector('competition', 'type');
export const selectVideoEmbedEntityId = makePartyFieldSelector('entity', 'id');
export const selectVideoEmbedEntityName = makePartyFieldSelector('entity', 'name');
export const selectVideoEmbedEntityType = makePartyFieldSelector('entity', 'type');
