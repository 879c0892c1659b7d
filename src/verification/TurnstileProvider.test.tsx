/*
 * Takes one hook instance through the whole life of a token: a request without a container fails,
 * one captcha answers two requests, and removing the token makes the next request open another.
 */
import {renderHook} from '@testing-library/react-native';
import {navigationRef} from '#/navigation/navigationService';
import {TurnstileProvider, useTurnstile} from './TurnstileProvider';

test('shows a captcha once, and reuses its token until the token is removed', async () => {
  const {result} = renderHook(useTurnstile, {wrapper: TurnstileProvider});
  const {getCaptchaToken, setCaptchaToken} = result.current;
  await expect(getCaptchaToken()).rejects.toThrow('navigation container');

  const dispatch = jest.fn();
  navigationRef.current = {dispatch} as never;
  const asked = getCaptchaToken();
  const target = {name: 'Modal', params: expect.objectContaining({screen: 'Turnstile'})};
  expect(dispatch).toHaveBeenCalledWith(expect.objectContaining({payload: target}));
  // Resolves `asked` and fills the cache, which answers the second request below.
  setCaptchaToken('solved');
  expect(await Promise.all([asked, getCaptchaToken()])).toEqual(['solved', 'solved']);
  expect(dispatch).toHaveBeenCalledTimes(1);

  setCaptchaToken();
  // Not awaited, since no token follows and the promise stays pending.
  void getCaptchaToken();
  expect(dispatch).toHaveBeenCalledTimes(2);
});
