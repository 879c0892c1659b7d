/*
 * Turns crash reports on in the test app, causes failures that involve secrets, and inspects the
 * reports that reach the sandbox. The same failed request is logged as an error, as an extra
 * value, as a response and as a plain configuration, because `logToSentry` treats these forms
 * differently.
 */
import {startTestApp} from '../../../tests/testApp';

test('crash reports describe the error without passwords, tokens or private texts', async () => {
  const {sandbox, store, waitForState} = await startTestApp({
    settings: {__IS_DEPLOYMENT__: 'true', __SENTRY_ENABLED__: 'true', __SENTRY_DSN__: 'a-project'},
  });
  const {authWithPassword} = require('#/auth/tokens/actions');
  const {getOAuthClient} = require('#/auth/oauthClient');
  const {default: logger} = require('#/core/log/logger');
  const {default: zelvanApi} = require('#/core/rest/zelvanApi');
  const {email} = sandbox.world.demoPlayer;
  const signIn = (password: string) =>
    store.dispatch(authWithPassword({...getOAuthClient(), username: email, password}));

  await waitForState(({init}) => init.appInitialized);
  signIn('wrong-password');
  await waitForState(({auth}) => auth.error);
  logger.error(store.getState().auth.error);
  signIn(sandbox.world.password);
  await waitForState(({tokens}) => tokens.access_token);

  const message = {to: 'Mirelle', text: 'meet me at nine', token: 'an-invitation'};
  const error = await zelvanApi
    .createEndpoint('/nothing/v1')
    .post('/letters', message, {headers: {'x-token': 'one-more-token'}})
    .catch((reason: unknown) => reason);
  logger.error(error, {extra: [['letter', message]]});
  logger.error('A letter was lost', {extra: [['error', error]]});
  logger.error(error.response);
  logger.error({...error.config, url: '/letters?token=an-invitation'}, {extra: [['step', 2]]});

  const reports = () => sandbox.control.records.get('crash-reports') ?? [];
  await waitForState(() => reports().length >= 6);
  // Searching the reports as one text finds a secret at any depth and under any field name.
  const told = JSON.stringify(reports());
  for (const secret of [
    ...['wrong-password', sandbox.world.password, store.getState().tokens.access_token],
    ...['meet me at nine', 'an-invitation', 'one-more-token'],
  ]) {
    expect(told).not.toContain(secret);
  }
  expect(reports()).toContainEqual(expect.objectContaining({message: 'A letter was lost'}));
  // The address `/letters?token=an-invitation` is cut at the question mark, and the headers and
  // body are left out. The configuration has no status, and `JSON.stringify` omits undefined
  // fields, so only `url` and `method` remain.
  expect(reports()).toContainEqual({
    message: 'Request failed',
    extra: {requestResponse: '{"url":"/letters","method":"post"}', step: 2},
  });
});
