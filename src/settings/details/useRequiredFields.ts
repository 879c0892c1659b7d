import {useDraft} from '#/navigation/useDraft';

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
  const [editedTexts = {}, setEditedTexts] = useDraft(draftKey, {keepOnBack: false});
  const getText = (name: Name) => editedTexts[name] ?? getStoredText(name);

  // If the account already contains an edited text, that text has been saved. Discard the edited
  // copy, so that the field shows later changes from other devices. React then renders again
  // immediately, so the copies of several fields are discarded one after the other.
  const savedName = names.find(name => editedTexts[name] === getStoredText(name));
  if (savedName) {
    const {[savedName]: _, ...unsavedTexts} = editedTexts;
    setEditedTexts(unsavedTexts);
  }

  const values = Object.fromEntries(names.map(name => [name, getText(name).trim()])) as Record<
    Name,
    string
  >;
  const changedNames = names.filter(name => values[name] !== getStoredText(name));
  return {
    values,
    /** Only the texts that differ from the account. */
    changes: Object.fromEntries(changedNames.map(name => [name, values[name]])) as Texts,
    canSave: changedNames.length > 0 && names.every(name => values[name]),
    getFieldProps: (name: Name) => ({
      value: getText(name),
      onChangeText: (text: string) => setEditedTexts(previous => ({...previous, [name]: text})),
    }),
  };
}
