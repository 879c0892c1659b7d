import {
  bindFileUploadResult,
  isUploadResultError,
  type UploadResult,
} from '#/auth/realtime/privateUserChannel';
import {getFirstServerError, isApiError} from '#/core/rest/errors';
import {putFile} from '#/platform/fileTransfer';
import {type SignedUpload, type UploadEntityType, type UploadTarget, uploadApi} from './api';

/** How long the service may take to check a file that it has received. */
const RESULT_TIMEOUT = 15_000;

export interface UploadRequest {
  /** Where the file lies on the device, as the picker gives it. */
  pathToFile: string;
  mimeType: string;
  target: UploadTarget;
}

export interface UploadOwner {
  /** Who is told the result. */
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
 * Has an address signed, sends the file there and waits for the service's verdict. Reports once, or
 * never when it is stopped before. `fileSent` settles when nothing is left to do but wait.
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

    // The verdict may come before the storage has answered; it counts once the file is sent.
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
