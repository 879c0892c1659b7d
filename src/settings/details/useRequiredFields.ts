import {useState} from 'react';
import {saveDraft} from '#/core/memory/drafts';
import {useSavedDraft} from '#/core/memory/useSavedDraft';
import {useSaveDraftOnInterruption} from '#/navigation/useSaveDraftOnInterruption';

/** Manages text fields that start with the account's values and must not be empty. */
export function useRequiredFields<Name extends string>(
  form: `settings ${string}`,
  account: Record<Name, string | undefined>,
) {
  type Texts = Partial<Record<Name, string>>;
  const names = Object.keys(account) as Name[];
  const getStoredText = (name: Name) => String(account[name] ?? '').trim();
  const draft = useSavedDraft(form) as Texts | undefined;
  const [editedTexts, setEditedTexts] = useState<Texts>(draft ?? {});
  const getText = (name: Name) => editedTexts[name] ?? getStoredText(name);
  const getTexts = (isIncluded: (name: Name) => boolean) =>
    Object.fromEntries(names.filter(isIncluded).map(name => [name, getText(name).trim()]));

  // Discard texts that were saved, so that their fields show later changes from other devices.
  const savedNames = names.filter(name => editedTexts[name] === getStoredText(name));
  if (savedNames.length)
    setEditedTexts(({...previous}) => {
      for (const name of savedNames) delete previous[name];
      return previous;
    });

  const changes = getTexts(name => getText(name).trim() !== getStoredText(name)) as Texts;
  const hasChanged = Object.keys(changes).length > 0;
  useSaveDraftOnInterruption(() =>
    hasChanged ? saveDraft(form, changes as Record<string, string>) : undefined,
  );
  return {
    values: getTexts(() => true) as Record<Name, string>,
    /** Only the texts that differ from the account. */
    changes,
    canSave: hasChanged && names.every(name => getText(name).trim()),
    getFieldProps: (name: Name) => ({
      value: getText(name),
      onChangeText: (text: string) => setEditedTexts(previous => ({...previous, [name]: text})),
    }),
  };
}
