/*
 * Runs the upload code against the sandbox of the test app and checks one success and several
 * kinds of failure. All steps share one sandbox, so each sets the behaviour it needs before it
 * starts the next upload.
 */
import {startTestApp} from '../../../tests/testApp';
import type {UploadRequest} from './startUpload';

/**
 * The stored file is later compared with the bytes 0, 1 and 2, so this data and that check must
 * change together.
 */
const PICTURE: UploadRequest = {
  pathToFile: 'data:image/png;base64,AAEC',
  mimeType: 'image/png',
  target: 'post',
};

test('uploads a file without sending the access token and reports the result of the service', async () => {
  const {sandbox, waitForState} = await startTestApp({isSignedIn: true});
  await waitForState(state => state.session?.nickname === 'demo');
  // Loaded only once the app has started. The import at the top is type-only and doesn't load the
  // module.
  const {startUpload} = require('./startUpload') as typeof import('./startUpload');
  const userId = sandbox.world.demoPlayer.id;
  // Resolves in both cases, so a failure can be compared as `{error}` instead of being caught.
  const waitForUpload = (request: UploadRequest) =>
    new Promise(resolve => {
      const owner = {userId, entityId: userId, entityType: 'user'} as const;
      startUpload(request, owner, {
        onSuccess: data => resolve({data}),
        onFailure: error => resolve({error}),
      });
    });

  // The result event arrives before the storage's response, and after the event of another upload.
  sandbox.world.files.uploadResult = {status: 'done', delay: 0, isForeignFirst: true};
  const {data} = (await waitForUpload(PICTURE)) as {data: {id: string; target: string}};
  expect(data.target).toBe('post');
  expect([...sandbox.world.files.read(data.id).bytes]).toEqual([0, 1, 2]);
  const put = sandbox.control.requests.find(({method}) => method === 'PUT');
  expect(put?.headers).not.toHaveProperty('authorization');
  expect(put?.headers).not.toHaveProperty('zelvan-referer');

  sandbox.world.files.uploadResult = {status: 'error', code: 'too_large', delay: 10};
  expect(await waitForUpload(PICTURE)).toEqual({error: 'too_large'});

  expect(await waitForUpload({...PICTURE, mimeType: 'text/html'})).toEqual({
    error: 'invalid_content_type',
  });
  // This body contains no error code, so the caught error itself is reported.
  sandbox.control.addFault({path: '/upload/v1/signurl', status: 400, body: 'no list of errors'});
  expect(await waitForUpload(PICTURE)).toEqual({error: expect.any(Error)});
  expect(await waitForUpload({...PICTURE, pathToFile: 'blob:gone'})).toHaveProperty(
    'error.message',
  );
});
