/*
 * Reads the platform and client id of a stored space, both through `selectSpace` and its `spaceId`
 * argument.
 */
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';

export const selectSpace = makeEntitySelector('spaces', 'spaceId');

const createSpaceFieldSelector = makeRecordPropSelector(selectSpace);

export const selectSpacePlatform = createSpaceFieldSelector('platform');
export const selectSpaceClientId = createSpaceFieldSelector('default_client_id');
