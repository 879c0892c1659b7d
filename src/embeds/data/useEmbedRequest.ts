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

/**
 * Requests the metadata of a link only if no other component has requested it. Several components
 * with the same link can mount at once, so the thunk checks the latest state.
 */
const requestOnce =
  (requestId: string, url: string): AppThunk =>
  (dispatch, getState) => {
    if (!selectHasRequestedSuccessfully(getState() as RootState, requestId)) {
      dispatch(requestEmbed(requestId, {url}));
    }
  };

type DisplayedRequest = {url: string; request?: LegacyRequestRecord};

/**
 * Whether the embed looks the same for both request states. After a failure, it doesn't change
 * until the response of a retry arrives.
 */
const isSameOnScreen = (previous: DisplayedRequest, {url, request}: DisplayedRequest): boolean =>
  previous.url === url &&
  (previous.request === request || Boolean(previous.request?.error && request?.isFetching));

/**
 * Requests the metadata of a link. Returns the state of this request, or undefined at first. A
 * failed request is retried after a reconnect, unless the service found no metadata.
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
  // Return the previous state during a retry, so that a failed embed doesn't flicker.
  const displayed = useAppSelector(
    state => ({url, request: selectRequest(state, requestId)}),
    isSameOnScreen,
  );
  return displayed.request;
}
