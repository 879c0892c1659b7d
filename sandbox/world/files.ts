import {randomUUID} from 'node:crypto';
import {HttpError} from '../http';

interface SignedFile {
  id: string;
  /** Proves that the address was signed for this file. */
  signature: string;
  ownerId: string;
  type: string;
  target: string;
  bytes?: Uint8Array;
}

/** What the upload service makes of the files that it receives next. */
export interface UploadResult {
  status: 'done' | 'error' | 'none';
  code?: string;
  /** 0 tells it before the storage has answered. */
  delay: number;
  /** Tells of another upload first. */
  isForeignFirst?: boolean;
}

const ALLOWED_TARGETS = ['post', 'chat', 'teams-avatar', 'teams-cover'];
const ALLOWED_TYPES = /^(image|video)\//;

/** The platform's file storage, and the service that signs its addresses. */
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

  /** A stored file, for whoever knows its address. */
  read(id: string): Required<SignedFile> {
    const file = this.filesById.get(id);
    if (!file?.bytes) throw new HttpError(404, 'file_not_found');
    return file as Required<SignedFile>;
  }
}
