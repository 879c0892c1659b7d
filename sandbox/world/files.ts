import {randomUUID} from 'node:crypto';
import {HttpError} from '../http';

interface SignedFile {
  id: string;
  /** Proves that the upload URL was issued for this file. */
  signature: string;
  ownerId: string;
  type: string;
  target: string;
  bytes?: Uint8Array;
}

/** The result that the upload service reports for the next files. */
export interface UploadResult {
  status: 'done' | 'error' | 'none';
  code?: string;
  /** Delay of the result in ms. With 0, the result arrives before the response to the upload. */
  delay: number;
  /** Sends an error for a different upload first, which the app must ignore. */
  isForeignFirst?: boolean;
}

const ALLOWED_TARGETS = ['post', 'chat', 'teams-avatar', 'teams-cover'];
const ALLOWED_TYPES = /^(image|video)\//;

/** The file storage, and the service that issues signed upload URLs. */
export class Files {
  private readonly filesById = new Map<string, SignedFile>();
  uploadResult: UploadResult = {status: 'done', delay: 50};

  sign(ownerId: string, {type, target}: {type: string; target: string}): SignedFile {
    if (!ALLOWED_TARGETS.includes(target)) throw new HttpError(400, 'invalid_target');
    if (!ALLOWED_TYPES.test(type)) throw new HttpError(400, 'invalid_content_type');
    const file = {id: randomUUID(), signature: randomUUID(), ownerId, type, target};
    this.filesById.set(file.id, file);
    return file;
  }

  store(
    id: string,
    {signature, type, bytes}: {signature: string | null; type?: string; bytes: Uint8Array},
  ): SignedFile {
    const file = this.filesById.get(id);
    if (file?.signature !== signature || file?.type !== type) {
      throw new HttpError(403, 'signature_does_not_match');
    }
    file.bytes = bytes;
    return file;
  }

  /** Returns an uploaded file. Anybody who knows the URL can read the file. */
  read(id: string): Required<SignedFile> {
    const file = this.filesById.get(id);
    if (!file?.bytes) throw new HttpError(404, 'file_not_found');
    return file as Required<SignedFile>;
  }
}
