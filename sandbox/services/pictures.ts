import {HttpError, type Router} from '../http';

const HEADERS = {'Content-Type': 'image/jpeg', 'Cache-Control': 'max-age=3600'};

/** What the addresses of `world.pictures` lead to. */
export function addPictures(router: Router): void {
  router.get('/pictures/:kind/:file', async ({params: {kind = '', file = ''}}) => {
    // Most sandboxes are a test's and never draw, so the tools are loaded only now.
    const {drawPicture} =
      require('../drawing/drawPicture') as typeof import('../drawing/drawPicture');
    const body = await drawPicture(kind, file.replace(/\.jpg$/, ''));
    if (!body) throw new HttpError(404, 'file_not_found');
    return {headers: HEADERS, body};
  });
}
