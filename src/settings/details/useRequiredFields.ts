import {useState} from 'react';
import {saveDraft} from '#/core/memory/drafts';
import {useSavedDraft} from '#/core/memory/useSavedDraft';
import {useSaveDraftOnInterruption} from '#/navigation/useSaveDraftOnInterruption';

function omitNames<Name extends string>(
  texts: Partial<Record<Name, string>>,
  omittedNames: readonly Name[],
): Partial<Record<Name, string>> {
  const remainingTexts = {...texts};
  for (const name of omittedNames) delete remainingTexts[name];
  return remainingTexts;
}

/**
 * Manages the text fields of a settings form. They start with the account's values and must not be
 * empty. Texts that weren't submitted are saved as a draft.
 */
export function useRequiredFields<Name extends string>(
  draftKey: `settings ${string}`,
  storedTexts: Record<Name, string | undefined>,
) {
  type Texts = Partial<Record<Name, string>>;
  const names = Object.keys(storedTexts) as Name[];
  const getStoredText = (name: Name) => String(storedTexts[name] ?? '').trim();
  const draft = useSavedDraft(draftKey) as Texts | undefined;
  const [editedTexts, setEditedTexts] = useState<Texts>(draft ?? {});
  const getText = (name: Name) => editedTexts[name] ?? getStoredText(name);

  // If the account already contains an edited text, that text has been saved. Discard the edited
  // copy, so that the field shows later changes from other devices.
  const savedNames = names.filter(name => editedTexts[name] === getStoredText(name));
  if (savedNames.length) setEditedTexts(texts => omitNames(texts, savedNames));

  const values = Object.fromEntries(names.map(name => [name, getText(name).trim()])) as Record<
    Name,
    string
  >;
  const changedNames = names.filter(name => values[name] !== getStoredText(name));
  const changes = Object.fromEntries(changedNames.map(name => [name, values[name]])) as Texts;
  const hasChanged = changedNames.length > 0;
  useSaveDraftOnInterruption(
    () => (hasChanged ? saveDraft(draftKey, changes as Record<string, string>) : undefined),
    {keepOnBack: false},
  );
  return {
    values,
    /** Only the texts that differ from the account. */
    changes,
    canSave: hasChanged && names.every(name => values[name]),
    getFieldProps: (name: Name) => ({
      value: getText(name),
      onChangeText: (text: string) => setEditedTexts(previous => ({...previous, [name]: text})),
    }),
  };
}
