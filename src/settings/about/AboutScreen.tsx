/*
 * Shows the app's version and a row for each legal document. The version comes from the store as
 * finished text and can be selected for copying, while pressing a document's row opens its page on
 * the corporate site outside this screen.
 */
import {useIntl} from 'react-intl';
import {getSetting} from '#/core/config/settings';
import {openExternalUrl} from '#/core/externalUrls';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import {Subtitle} from '#/ui/text/TextBlock';
import {SettingsPage, SettingsRows} from '../shared/SettingsPage';
import {selectFullVersion} from './deviceInfo';

/**
 * Each title is also a key of `sharedMessages`, and `as const` keeps it a literal type for that
 * lookup. The paths are appended directly to the site's address, hence the leading slash.
 */
const DOCUMENTS = [
  {title: 'privacyPolicy', path: '/privacy/'},
  {title: 'termsConditions', path: '/terms-conditions/'},
] as const;

export function SettingsAboutScreen() {
  const {formatMessage} = useIntl();
  const version = useAppSelector(selectFullVersion);
  return (
    <SettingsPage>
      <SettingsRows>
        <ListContent
          middleSlot={formatMessage(sharedMessages.version)}
          rightSlot={<Subtitle selectable>{version}</Subtitle>}
        />
        {DOCUMENTS.map(({title, path}) => (
          <ListContent
            key={path}
            middleSlot={formatMessage(sharedMessages[title])}
            rightSlot={<RowArrow />}
            onPress={() => openExternalUrl(getSetting('__CORPORATE_SITE_URL__') + path)}
          />
        ))}
      </SettingsRows>
    </SettingsPage>
  );
}
