import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';

export const selectSpace = makeEntitySelector('spaces', 'spaceId');

const field = makeRecordPropSelector(selectSpace);

export const selectSpacePlatform = field('platform');
export const selectSpaceClientId = field('default_client_id');
