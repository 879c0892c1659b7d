/*
 * Renders a form whose fields are supplied by `useManualRegistration`, so one component serves
 * games that ask for different details. The hook holds the values, errors and request state. This
 * component displays them in `RegistrationLayout` and passes input back through `setValue` and
 * `register`. Once the game is registered, the connect button disappears, but the help button
 * stays.
 */
import {Children} from 'react';
import {useIntl} from 'react-intl';
import {getSetting} from '#/core/config/settings';
import {getOwn} from '#/core/records';
import {getLocalizedText} from '#/l10n/getLocalizedText';
import {sharedMessages} from '#/l10n/sharedMessages';
import {links} from '#/platform/links';
import {EntityButton} from '#/ui/entity/EntityButtons';
import {SubmitContext} from '#/ui/inputs/submitOnEnter';
import TextInput from '#/ui/inputs/TextInput';
import Link from '#/ui/richtext/Link';
import {ErrorPanel} from '#/ui/surfaces/ErrorPanel';
import Panel from '#/ui/surfaces/Panel';
import Text from '#/ui/text/Text';
import {Subtitle, Title} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {RegistrationLayout} from './RegistrationLayout';
import {type ManualRegistrationOptions, useManualRegistration} from './useManualRegistration';

const FieldGroup = styled.View`
  gap: ${space.s};
`;

type Props = ManualRegistrationOptions & {isBottomSheet?: boolean};

/** The form for linking a game by typing in the account's details. */
export function ManualRegistration({isBottomSheet, ...options}: Props) {
  const {formatMessage, locale} = useIntl();
  const {game, request, ...form} = useManualRegistration(options);
  // Decides whether the form can be submitted from a text field. The button covers the same
  // conditions with its own props: it is hidden once registered, disabled until all fields are
  // filled and shown as loading during the request. Keep both in line when adding a condition.
  const canRegister = !form.isRegistered && form.allFieldsFilled && !form.isRegistering;
  // `Children.map` gives each panel a key and accepts missing errors. `eligible` is compared with
  // `false` because it is undefined as long as there is no game, and that must not show the game
  // as unavailable.
  const notices = (
    <>
      {Children.map(form.errors, title => (
        <ErrorPanel title={title} repeatKey={form.errors} />
      ))}
      {game?.eligible === false && (
        <Panel title={formatMessage(sharedMessages.gameIsUnavailable)} />
      )}
    </>
  );
  // A field that hasn't been edited may have no entry in `values`. The fallback to an empty string
  // keeps its input controlled from the start. A hint's link needs both a URL and a label to be
  // shown.
  return (
    <RegistrationLayout
      game={game}
      request={request}
      isBottomSheet={isBottomSheet}
      notices={notices}
    >
      {form.fields.map(({name, label, hint}) => (
        <FieldGroup key={name}>
          <Title>{getLocalizedText(label, locale)}</Title>
          {hint?.description && <Subtitle>{getLocalizedText(hint.description, locale)}</Subtitle>}
          <SubmitContext value={canRegister ? form.register : undefined}>
            <TextInput
              accessibilityLabel={getLocalizedText(label, locale)}
              autoCapitalize="none"
              autoCorrect={false}
              value={getOwn(form.values, name) ?? ''}
              onChangeText={text => form.setValue(name, text)}
            />
          </SubmitContext>
          {hint?.link?.url && hint.link.label ? (
            <Text>
              <Link variant="paragraph" url={hint.link.url}>
                {getLocalizedText(hint.link.label, locale)}
              </Link>
            </Text>
          ) : null}
        </FieldGroup>
      ))}
      <FieldGroup>
        {!form.isRegistered && (
          <EntityButton
            title={formatMessage(sharedMessages.connectGame)}
            isLoading={form.isRegistering}
            disabled={!form.allFieldsFilled}
            onPress={form.register}
          />
        )}
        <EntityButton
          title={formatMessage(sharedMessages.help)}
          variant="text"
          onPress={() => links.open(getSetting('GAME_REGISTRATION_HELP_LINK'))}
        />
      </FieldGroup>
    </RegistrationLayout>
  );
}
