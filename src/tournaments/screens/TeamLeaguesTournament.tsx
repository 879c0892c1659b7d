/*
 * Fills the screen with a back button and a message whose button opens the tournament's web page.
 * `AccessGate` renders this instead of `ChampionshipPage`, so the header, tabs and chat of that
 * page are not mounted, and this screen needs its own back button.
 */
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useOpenWeb} from '#/navigation/links/useOpenWeb';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {useGoBack} from '#/ui/header/useGoBack';
import {appIcons} from '#/ui/media/appIcons';
import EmptyState from '#/ui/states/EmptyState';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {getTournamentWebPath} from './getTournamentWebPath';
import {useChampionship} from './useChampionship';

/** Links to the website, because the app doesn't support team leagues. */
export function TeamLeaguesTournament({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const championship = useChampionship(championshipId);
  // The hook must run on each render, so it gets an empty path as long as the name is unknown.
  // Building the path only with a name also keeps `getTournamentWebPath` from receiving an
  // undefined championship.
  const {openWeb} = useOpenWeb(championship?.name ? getTournamentWebPath(championship) : '');

  return (
    <OptimizedSafeAreaView>
      <View style={{padding: SCREEN_PADDING}}>
        <Button
          icon={appIcons.icon_back}
          accessibilityLabel={formatMessage(sharedMessages.back)}
          variant="filled"
          color="alternative"
          isRTLAware
          onPress={goBack}
        />
      </View>
      <EmptyState
        title={formatMessage(sharedMessages.teamLeaguesNotSupported)}
        description={formatMessage(sharedMessages.youCanCheckItOnWeb)}
        secondaryButton={{title: formatMessage(sharedMessages.visitWebsite), onPress: openWeb}}
      />
    </OptimizedSafeAreaView>
  );
}
