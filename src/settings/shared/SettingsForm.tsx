/*
 * Builds editable settings screens from a scrolling form and labelled text fields. Values and
 * saving stay with the caller: the form gets `canSave`, `isSaving` and `onSave`, and hands the
 * save function to its fields through `SubmitContext`. `RequiredField` chooses the error text and
 * passes it to `FormField`, which decides whether it is announced and draws it through
 * `LabeledField`. `FormError` is for errors that don't belong to one field.
 */
import {type ComponentProps, type ReactNode, useState} from 'react';
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {WideButton} from '#/ui/buttons/WideButton';
import {useGoBack} from '#/ui/header/useGoBack';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import InputField from '#/ui/inputs/InputField';
import {SubmitContext} from '#/ui/inputs/submitOnEnter';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {alert, space} from '#/ui/theme/tokens';

/**
 * Growing together with the scroll content's `flexGrow: 1`, this pushes the buttons to the bottom
 * when the fields don't fill the screen. The `z-index` keeps content that extends past the fields
 * above the buttons.
 */
const Fields = styled.View`
  flex-grow: 1;
  gap: ${space.m};
  padding-bottom: ${space.l};
  z-index: 1;
`;
const VerticalStack = styled.View`
  gap: ${space.s};
`;

const ErrorText = styled(Text).attrs({weight: 'bold'})`
  color: ${alert.enabled};
`;

/**
 * Passes its text to the announcement hook on each render, without the "has changed" condition
 * that `FormField` applies.
 */
export function FormError({children}: {children: string}) {
  useScreenReaderAnnouncement(children);
  return <ErrorText>{children}</ErrorText>;
}

type FormProps = {canSave: boolean; isSaving: boolean; onSave: () => void; children: ReactNode};

/** A form with "Save changes" and "Cancel" buttons. It stays above the keyboard. */
export function SettingsForm({canSave, isSaving, onSave, children}: FormProps) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const {bottom} = useSafeAreaInsets();
  return (
    <KeyboardAwareView>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        // Android scrolls a focused field to the bottom edge of this view. Without this margin, a
        // system bar would cover that edge.
        style={{marginBottom: bottom}}
        contentContainerStyle={{flexGrow: 1, padding: SCREEN_PADDING}}
      >
        <SubmitContext value={canSave && !isSaving ? onSave : undefined}>
          <Fields>{children}</Fields>
        </SubmitContext>
        <VerticalStack>
          <WideButton disabled={!canSave} isLoading={isSaving} onPress={onSave}>
            {formatMessage(sharedMessages.saveChanges)}
          </WideButton>
          <WideButton variant="text" color="alternative" onPress={goBack}>
            {formatMessage(sharedMessages.cancel)}
          </WideButton>
        </VerticalStack>
      </ScrollView>
    </KeyboardAwareView>
  );
}

type LabeledFieldProps = {
  label: string;
  error?: string;
  style?: ComponentProps<typeof VerticalStack>['style'];
  children: ReactNode;
};

/**
 * An empty `error` string counts as no error, so no blank line with a gap appears below the field.
 */
export const LabeledField = ({label, error, style, children}: LabeledFieldProps) => (
  <VerticalStack style={style}>
    <Text weight="bold">{label}</Text>
    {children}
    {error ? <ErrorText>{error}</ErrorText> : null}
  </VerticalStack>
);

type FieldProps = ComponentProps<typeof InputField> & {label: string; error?: string};

/**
 * `input` is spread last, so a caller can override the defaults, for example with `multiline`.
 */
export function FormField({label, error, ...input}: FieldProps) {
  // Don't announce errors of fields that the player hasn't changed.
  const [initialValue] = useState(input.value);
  // With an initial value of "Al", the hook gets `false` until the text differs, and again if the
  // player types "Al" once more. The error stays visible in both cases.
  useScreenReaderAnnouncement(input.value !== initialValue && error);
  return (
    <LabeledField label={label} error={error}>
      <InputField
        accessibilityLabel={label}
        multiline={false}
        autoCorrect={false}
        hasError={Boolean(error)}
        {...input}
      />
    </LabeledField>
  );
}

/** A form field that shows an error while it is empty. */
export function RequiredField({error, ...field}: FieldProps) {
  // A value of only spaces is trimmed to an empty string and counts as missing. The "required"
  // message then replaces the caller's `error`, which only shows once there is text.
  const {formatMessage} = useIntl();
  return (
    <FormField
      {...field}
      error={field.value?.trim() ? error : formatMessage(sharedMessages.fieldRequired)}
    />
  );
}
