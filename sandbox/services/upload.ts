import {type Call, Refusal, type Router} from '../http';
import type {World} from '../world/world';

/** The address under which a stored file is shown. */
export const fileAddress = ({headers}: Call, id: string) => `http://${headers.host}/storage/${id}`;

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

export function addUploadService(router: Router, world: World): void {
  const {files} = world;

  router.post('/upload/v1/signurl', call => {
    const player = world.caller(call);
    const {content_type: type, target, entity} = call.body;
    if (entity.type === 'user' && entity.id !== player.id) throw new Refusal(403, 'forbidden');
    const {id, signature} = files.sign(player.id, {type, target});
    return {body: {url: `${fileAddress(call, id)}?signature=${signature}`, id, target}};
  });

  router.put('/storage/:id', async ({params, query, headers, body}) => {
    // A storage that is handed a signature takes no other proof beside it.
    if (headers.authorization) throw new Refusal(400, 'only_one_auth_mechanism_allowed');
    const {id, ownerId} = files.store(params.id as string, {
      signature: query.get('signature'),
      type: headers['content-type'],
      bytes: body,
    });
    const announcement = announce(id, ownerId);
    if (files.verdict.delay === 0) await announcement;
    return {};
  });

  router.get('/storage/:id', ({params}) => {
    const {type, bytes} = files.read(params.id as string);
    return {headers: {'Content-Type': type}, body: bytes};
  });

  async function announce(id: string, ownerId: string) {
    const {status, code = 'file_rejected', delay, isForeignFirst} = files.verdict;
    const tell = (entity: object) => world.pushToPlayer(ownerId, 'upload-result', {entity});
    if (delay) await wait(delay);
    if (isForeignFirst) tell({id: 'another-upload', status: 'error', error: {code}});
    if (status === 'error') tell({id, status, error: {code}});
    if (status === 'done') tell({id, status});
    // The push leaves on another connection than the answer: let it get there first.
    if (!delay) await wait(20);
  }
}
