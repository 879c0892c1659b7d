import {renderHook} from '@testing-library/react-native';
import {navigationRef} from '#/navigation/navigationService';
import {TurnstileProvider, useTurnstile} from './TurnstileProvider';

test('a captcha is asked for once; its token serves until it is given up', async () => {
  const {result} = renderHook(useTurnstile, {wrapper: TurnstileProvider});
  const {getCaptchaToken, setCaptchaToken} = result.current;
  await expect(getCaptchaToken()).rejects.toThrow('no place');

  const dispatch = jest.fn();
  navigationRef.current = {dispatch} as never;
  const asked = getCaptchaToken();
  const target = {name: 'Modal', params: expect.objectContaining({screen: 'Turnstile'})};
  expect(dispatch).toHaveBeenCalledWith(expect.objectContaining({payload: target}));
  setCaptchaToken('solved');
  expect(await Promise.all([asked, getCaptchaToken()])).toEqual(['solved', 'solved']);
  expect(dispatch).toHaveBeenCalledTimes(1);

  setCaptchaToken();
  void getCaptchaToken();
  expect(dispatch).toHaveBeenCalledTimes(2);
});
