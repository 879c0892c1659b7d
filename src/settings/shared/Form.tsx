/*
 * Provides the frame and the fields for settings forms. `Form` scrolls its fields and puts the
 * buttons below them, but leaves values and validation to the caller, who says whether saving is
 * possible or running. `RequiredField` builds on `FormField`, which puts an input between the
 * label and the error of `Labelled`.
 */
import type {ComponentProps, ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {useGoBack} from '#/ui/header/useGoBack';
import InputField from '#/ui/inputs/InputField';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import {EDGE, useBottomSpace} from '#/ui/loaded/edges';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {alert, space} from '#/ui/theme/tokens';

/**
 * Takes up the spare height, which pushes the buttons to the foot of a short form. The z-index
 * lets content that sticks out of a field lie above the buttons.
 */
const Fields = styled.View`
  flex-grow: 1;
  gap: ${space.m};
  padding-bottom: ${space.l};
  z-index: 1;
`;
const Stack = styled.View`
  gap: ${space.s};
`;

export const FormError = styled(Text).attrs({weight: 'bold', accessibilityRole: 'alert'})`
  color: ${alert.enabled};
`;

type FormProps = {canSave: boolean; isSaving: boolean; onSave: () => void; children: ReactNode};

/** Fields above the keyboard, and at the foot "Save changes" and "Cancel". */
export function Form({canSave, isSaving, onSave, children}: FormProps) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const paddingBottom = useBottomSpace();
  // With "handled", a tap on a button works while the keyboard is open. By default, the first tap
  // would only close the keyboard.
  return (
    <KeyboardAwareView>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{flexGrow: 1, padding: EDGE, paddingBottom}}
      >
        <Fields>{children}</Fields>
        <Stack>
          <WideButton disabled={!canSave} isLoading={isSaving} onPress={onSave}>
            {formatMessage(sharedMessages.saveChanges)}
          </WideButton>
          <WideButton variant="text" color="alternative" onPress={goBack}>
            {formatMessage(sharedMessages.cancel)}
          </WideButton>
        </Stack>
      </ScrollView>
    </KeyboardAwareView>
  );
}

type LabelledProps = {
  label: string;
  error?: string;
  style?: ComponentProps<typeof Stack>['style'];
  children: ReactNode;
};

/**
 * An empty error shows nothing. The condition isn't written with `&&`, because React Native can't
 * render an empty string outside a `Text`.
 */
export const Labelled = ({label, error, style, children}: LabelledProps) => (
  <Stack style={style}>
    <Text weight="bold">{label}</Text>
    {children}
    {error ? <FormError>{error}</FormError> : null}
  </Stack>
);

type FieldProps = ComponentProps<typeof InputField> & {label: string; error?: string};

/**
 * The input gets the label as its accessible name, since the visible label is a separate text. The
 * caller's props come last, so they can override the defaults.
 */
export const FormField = ({label, error, ...input}: FieldProps) => (
  <Labelled label={label} error={error}>
    <InputField
      accessibilityLabel={label}
      multiline={false}
      autoCorrect={false}
      hasError={Boolean(error)}
      {...input}
    />
  </Labelled>
);

/** Says so while it is empty. */
export function RequiredField({error, ...field}: FieldProps) {
  const {formatMessage} = useIntl();
  // Spaces alone count as empty, and the message for an empty field takes precedence over the
  // caller's error.
  return (
    <FormField
      {...field}
      error={field.value?.trim() ? error : formatMessage(sharedMessages.fieldRequired)}
    />
  );
}
