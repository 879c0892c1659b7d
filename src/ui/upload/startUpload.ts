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
  succeeded: (upload: SignedUpload) => void;
  failed: (error: unknown) => void;
}

const getFailureReason = (error: unknown) =>
  (isApiError(error) && getFirstServerError(error.response?.data)?.code) || error;

/**
 * Has an address signed, sends the file there and waits for the service's verdict. Reports once, or
 * never when it is stopped before. `isSent` settles when nothing is left to do but wait.
 */
export function startUpload(
  {pathToFile, mimeType, target}: UploadRequest,
  {userId, entityId, entityType}: UploadOwner,
  report: UploadCallbacks,
) {
  const running = new AbortController();
  let unbind: (() => void) | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function stop() {
    running.abort();
    unbind?.();
    clearTimeout(timer);
  }
  function end(tell: () => void) {
    if (running.signal.aborted) return;
    stop();
    tell();
  }
  const fail = (error: unknown) => end(() => report.failed(error));

  async function run() {
    const {data: signed} = await uploadApi.signUrl({
      content_type: mimeType,
      target,
      entity: {id: entityId, type: entityType},
    });
    if (running.signal.aborted) return;

    // The verdict may come before the storage has answered; it counts once the file is sent.
    let isWaiting = false;
    let verdict: UploadResult | undefined;
    const judge = () => {
      if (!isWaiting || !verdict) return;
      if (isUploadResultError(verdict)) fail(verdict.error?.code ?? verdict.status);
      else end(() => report.succeeded(signed));
    };
    unbind = bindFileUploadResult(userId, ({entity}) => {
      if (entity.id !== signed.id) return;
      verdict = entity;
      judge();
    });

    await putFile({path: pathToFile, url: signed.url, mimeType, signal: running.signal});
    if (running.signal.aborted) return;
    timer = setTimeout(() => fail('timeout'), RESULT_TIMEOUT);
    isWaiting = true;
    judge();
  }

  return {isSent: run().catch(error => fail(getFailureReason(error))), stop};
}
