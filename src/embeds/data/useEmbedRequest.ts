import {useEffect} from 'react';
import type {RootState} from '#/app/rootReducer';
import {useOnResume} from '#/core/device/useOnResume';
import {type LegacyRequestRecord, withRequestId} from '#/core/legacyRequests/createApiModule';
import {selectHasRequestedSuccessfully, selectRequest} from '#/core/legacyRequests/selectors';
import type {AppThunk} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {fetchEmbedRequest} from './requests';

const requestEmbed = withRequestId(fetchEmbedRequest);

/** Two views of one link may appear at once: the state tells whether the other has asked by now. */
const requestOnce =
  (requestId: string, url: string): AppThunk =>
  (dispatch, getState) => {
    if (!selectHasRequestedSuccessfully(getState() as RootState, requestId)) {
      dispatch(requestEmbed(requestId, {url}));
    }
  };

type DisplayedRequest = {url: string; request?: LegacyRequestRecord};

/** A failed request that is sent again changes nothing on the screen before its answer. */
const isSameOnScreen = (previous: DisplayedRequest, {url, request}: DisplayedRequest): boolean =>
  previous.url === url &&
  (previous.request === request || Boolean(previous.request?.error && request?.isFetching));

/**
 * Asks what lies behind a link, and follows the request. Nothing until it is sent. What has failed is
 * asked for again after a gap, unless the answer was that nothing lies there.
 */
export function useEmbedRequest(url: string) {
  const requestId = `embed_${url}`;
  const request = useAppSelector(state => selectRequest(state, requestId));
  const dispatch = useAppDispatch();
  const isMissing = request === undefined;
  useEffect(() => {
    if (isMissing) dispatch(requestOnce(requestId, url));
  }, [isMissing, requestId, url, dispatch]);
  const canRetry = Boolean(request?.error) && !isNotFound(request?.error);
  useOnResume(() => dispatch(requestOnce(requestId, url)), canRetry);
  return useAppSelector(state => ({url, request: selectRequest(state, requestId)}), isSameOnScreen)
    .request;
}
