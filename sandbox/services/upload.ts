/*
 * Imitates a file storage with signed URLs. A client first posts the file's type and target to get
 * an id and a URL, then puts the bytes to that URL, and can read them back at the same path.
 * Signing, storing and reading go through `world.files`, whose `uploadResult` decides which events
 * tell the owner how the upload went, and when.
 */
import {type ApiRequest, HttpError, type Router} from '../http';
import type {World} from '../world/world';

export const getFileUrl = ({headers}: ApiRequest, id: string) =>
  `http://${headers.host}/storage/${id}`;

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

export function addUploadService(router: Router, world: World): void {
  const {files} = world;

  router.post('/upload/v1/signurl', request => {
    const player = world.authenticate(request);
    const {content_type: type, target, entity} = request.body;
    if (entity.type === 'user' && entity.id !== player.id) throw new HttpError(403, 'forbidden');
    const {id, signature} = files.sign(player.id, {type, target});
    return {body: {url: `${getFileUrl(request, id)}?signature=${signature}`, id, target}};
  });

  router.put('/storage/:id', async ({params, query, headers, body}) => {
    // Like real file storages, reject a signed URL if the request has an Authorization header too.
    if (headers.authorization) throw new HttpError(400, 'only_one_auth_mechanism_allowed');
    const {id, ownerId} = files.store(params.id as string, {
      signature: query.get('signature'),
      type: headers['content-type'],
      bytes: body,
    });
    const emittedResult = emitUploadResult(id, ownerId);
    // With a delay of 0 the response waits for the events and the pause after them. With a delay
    // of 500 it doesn't wait, and the events follow half a second later.
    if (files.uploadResult.delay === 0) await emittedResult;
    return {};
  });

  router.get('/storage/:id', ({params}) => {
    const {type, bytes} = files.read(params.id as string);
    return {headers: {'Content-Type': type}, body: bytes};
  });

  async function emitUploadResult(id: string, ownerId: string) {
    const {status, code = 'file_rejected', delay, isForeignFirst} = files.uploadResult;
    const emitResult = (entity: object) => world.emitToPlayer(ownerId, 'upload-result', {entity});
    if (delay) await wait(delay);
    // Comes before the upload's own event, so a client has to compare ids to ignore it.
    if (isForeignFirst) emitResult({id: 'another-upload', status: 'error', error: {code}});
    if (status === 'error') emitResult({id, status, error: {code}});
    if (status === 'done') emitResult({id, status});
    // The event uses another connection than the response. Give it time to arrive first.
    if (!delay) await wait(20);
  }
}
