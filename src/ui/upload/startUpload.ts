import {
  bindFileUploadResult,
  isUploadResultError,
  type UploadResult,
} from '#/auth/realtime/privateUserChannel';
import {getFirstServerError, isApiError} from '#/core/rest/errors';
import {putFile} from '#/platform/fileTransfer';
import {type SignedUpload, type UploadEntityType, type UploadTarget, uploadApi} from './api';

/** How long to wait for the result event after the file was sent, in ms. */
const RESULT_TIMEOUT = 15_000;

export interface UploadRequest {
  /** The path of the file on the device, as returned by the picture picker. */
  pathToFile: string;
  mimeType: string;
  target: UploadTarget;
}

export interface UploadOwner {
  /** The result event arrives on the private channel of this user. */
  userId: string;
  entityId: string;
  entityType: UploadEntityType;
}

export interface UploadCallbacks {
  onSuccess: (upload: SignedUpload) => void;
  onFailure: (error: unknown) => void;
}

const getFailureReason = (error: unknown) =>
  (isApiError(error) && getFirstServerError(error.response?.data)?.code) || error;

/**
 * Requests a signed URL, uploads the file and waits for the event that reports the result. Calls
 * either `onSuccess` or `onFailure`, unless `stop()` was called before. `fileSent` resolves when
 * the transfer has ended.
 */
export function startUpload(
  {pathToFile, mimeType, target}: UploadRequest,
  {userId, entityId, entityType}: UploadOwner,
  callbacks: UploadCallbacks,
) {
  const abortController = new AbortController();
  let unbind: (() => void) | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function stop() {
    abortController.abort();
    unbind?.();
    clearTimeout(timer);
  }
  function finish(notify: () => void) {
    if (abortController.signal.aborted) return;
    stop();
    notify();
  }
  const fail = (error: unknown) => finish(() => callbacks.onFailure(error));

  async function upload() {
    const {data: signed} = await uploadApi.signUrl({
      content_type: mimeType,
      target,
      entity: {id: entityId, type: entityType},
    });
    if (abortController.signal.aborted) return;

    // The result event can arrive before the file transfer has ended. Report the result when both
    // have happened.
    let isFileSent = false;
    let result: UploadResult | undefined;
    const reportResult = () => {
      if (!isFileSent || !result) return;
      if (isUploadResultError(result)) fail(result.error?.code ?? result.status);
      else finish(() => callbacks.onSuccess(signed));
    };
    unbind = bindFileUploadResult(userId, ({entity}) => {
      if (entity.id !== signed.id) return;
      result = entity;
      reportResult();
    });

    await putFile({path: pathToFile, url: signed.url, mimeType, signal: abortController.signal});
    if (abortController.signal.aborted) return;
    timer = setTimeout(() => fail('timeout'), RESULT_TIMEOUT);
    isFileSent = true;
    reportResult();
  }

  return {fileSent: upload().catch(error => fail(getFailureReason(error))), stop};
}
