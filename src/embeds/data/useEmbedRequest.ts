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
 * Whether the embed looks the same before and after a change of the request. If a failed request is
 * retried, nothing changes on screen until the response arrives.
 */
const isSameOnScreen = (previous: DisplayedRequest, {url, request}: DisplayedRequest): boolean =>
  previous.url === url &&
  (previous.request === request || Boolean(previous.request?.error && request?.isFetching));

/**
 * Requests the metadata of a link. Returns the stored request, or undefined at first. A failed
 * request is retried after a reconnect, unless the error was a 404.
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
  // During a retry, return the failed request, so that the embed doesn't flicker.
  const displayed = useAppSelector(
    state => ({url, request: selectRequest(state, requestId)}),
    isSameOnScreen,
  );
  return displayed.request;
}
