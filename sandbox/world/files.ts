import {randomUUID} from 'node:crypto';
import {Refusal} from '../http';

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
export interface Verdict {
  status: 'done' | 'error' | 'none';
  code?: string;
  /** 0 tells it before the storage has answered. */
  delay: number;
  /** Tells of another upload first. */
  isForeignFirst?: boolean;
}

const TARGETS = ['post', 'chat', 'teams-avatar', 'teams-cover'];
const TYPES = /^(image|video)\//;

/** The platform's file storage, and the service that signs its addresses. */
export class Files {
  private readonly files = new Map<string, SignedFile>();
  verdict: Verdict = {status: 'done', delay: 50};

  sign(ownerId: string, {type, target}: {type: string; target: string}): SignedFile {
    if (!TARGETS.includes(target)) throw new Refusal(400, 'invalid_target');
    if (!TYPES.test(type)) throw new Refusal(400, 'invalid_content_type');
    const file = {id: randomUUID(), signature: randomUUID(), ownerId, type, target};
    this.files.set(file.id, file);
    return file;
  }

  store(
    id: string,
    {signature, type, bytes}: {signature: string | null; type?: string; bytes: Uint8Array},
  ): SignedFile {
    const file = this.files.get(id);
    if (file?.signature !== signature || file?.type !== type) {
      throw new Refusal(403, 'signature_does_not_match');
    }
    file.bytes = bytes;
    return file;
  }

  /** A stored file, for whoever knows its address. */
  read(id: string): Required<SignedFile> {
    const file = this.files.get(id);
    if (!file?.bytes) throw new Refusal(404, 'file_not_found');
    return file as Required<SignedFile>;
  }
}
