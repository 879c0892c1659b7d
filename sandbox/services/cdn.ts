/*
 * Serves files from one local folder by name, whole or in part. The route checks the name against
 * the folder's listing, reads the file into memory and lets `createRangeResponse` cut out the
 * requested bytes.
 */
import {readdirSync, readFileSync} from 'node:fs';
import {extname, join} from 'node:path';
import {type ApiResponse, HttpError, type Router} from '../http';

const FOLDER = join(__dirname, '../cdn');
const TYPES: Record<string, string> = {
  '.html': 'text/html',
  '.jpg': 'image/jpeg',
  '.mp4': 'video/mp4',
};

/** Returns the requested part of a file. Without this, browsers couldn't seek in a video. */
function createRangeResponse(bytes: Buffer, type: string, range = ''): ApiResponse {
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range) ?? [];
  const headers = {'Content-Type': type, 'Accept-Ranges': 'bytes'};
  // A missing header, a suffix such as `bytes=-500` or a list of ranges doesn't match and gets the
  // whole file. `from` is still text, so `0` counts as given.
  if (!from) return {headers, body: bytes};
  // The end is inclusive. For 1000 bytes, `bytes=200-` and `bytes=200-5000` both give 999, and the
  // body has 800 bytes.
  const end = Math.min(to ? Number(to) : Number.POSITIVE_INFINITY, bytes.length - 1);
  const contentRange = `bytes ${from}-${end}/${bytes.length}`;
  return {
    status: 206,
    headers: {...headers, 'Content-Range': contentRange},
    body: bytes.subarray(Number(from), end + 1),
  };
}

/** Serves the files in `sandbox/cdn`. */
export function addCdn(router: Router): void {
  router.get('/cdn/:file', ({params, headers}) => {
    const file = params.file as string;
    // The name must equal a direct entry of the folder, so a path such as `../x` ends in a 404.
    if (!readdirSync(FOLDER).includes(file)) throw new HttpError(404, 'file_not_found');
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    return createRangeResponse(readFileSync(join(FOLDER, file)), type, headers.range);
  });
}
