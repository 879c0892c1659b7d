import {HttpError, type Router} from '../http';

const HEADERS = {'Content-Type': 'image/jpeg', 'Cache-Control': 'max-age=3600'};

/** Serves the pictures whose URLs `world.pictures` creates. */
export function addPictures(router: Router): void {
  router.get('/pictures/:kind/:file', async ({params: {kind = '', file = ''}}) => {
    // Load the drawing code only now, because most tests start a sandbox but never need a picture.
    const {drawPicture} =
      require('../drawing/drawPicture') as typeof import('../drawing/drawPicture');
    const body = await drawPicture(kind, file.replace(/\.jpg$/, ''));
    if (!body) throw new HttpError(404, 'file_not_found');
    return {headers: HEADERS, body};
  });
}
