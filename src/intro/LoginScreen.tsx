import {Pressable, Text, View} from 'react-native';
import {loginPageClient} from '#/auth/oauthClient';
import {authWithAuthCode} from '#/auth/tokens/actions';
import {useAppDispatch} from '#/core/store/hooks';
import {authBrowser} from '#/platform/authBrowser';
import {randomId} from '#/platform/random';
import {loginPageUrl, readLoginCode} from './loginPage';

export function LoginScreen() {
  const dispatch = useAppDispatch();
  const openLogin = async () => {
    const {redirectUrl, ...client} = loginPageClient();
    const state = randomId();
    const result = await authBrowser.open(
      loginPageUrl('login', client.client_id, state),
      redirectUrl,
    );
    const code = readLoginCode(result.url ?? '', {redirectUrl, state});
    if (code) dispatch(authWithAuthCode({...client, code}));
  };
  return (
    <View style={{flex: 1, alignItems: 'center', justifyContent: 'center'}}>
      <Pressable accessibilityRole="button" onPress={openLogin}>
        <Text style={{color: 'white', fontSize: 20}}>Login</Text>
      </Pressable>
    </View>
  );
}
