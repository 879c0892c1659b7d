import {useState} from 'react';
import {saveDraft} from '#/core/memory/drafts';
import {useSavedDraft} from '#/core/memory/useSavedDraft';
import {useSaveDraftOnInterruption} from '#/navigation/useSaveDraftOnInterruption';

/** The texts of a form, which begin as the account has them and may none be empty. */
export function useRequiredFields<Name extends string>(
  form: `settings ${string}`,
  account: Record<Name, string | undefined>,
) {
  type Texts = Partial<Record<Name, string>>;
  const names = Object.keys(account) as Name[];
  const stored = (name: Name) => String(account[name] ?? '').trim();
  const draft = useSavedDraft(form) as Texts | undefined;
  const [typed, setTyped] = useState<Texts>(draft ?? {});
  const textOf = (name: Name) => typed[name] ?? stored(name);
  const select = (isWanted: (name: Name) => boolean) =>
    Object.fromEntries(names.filter(isWanted).map(name => [name, textOf(name).trim()]));

  // A text that has been saved is the account's again, which another phone may change.
  const saved = names.filter(name => typed[name] === stored(name));
  if (saved.length)
    setTyped(({...others}) => {
      for (const name of saved) delete others[name];
      return others;
    });

  const changes = select(name => textOf(name).trim() !== stored(name)) as Texts;
  const hasChanged = Object.keys(changes).length > 0;
  useSaveDraftOnInterruption(() =>
    hasChanged ? saveDraft(form, changes as Record<string, string>) : undefined,
  );
  return {
    values: select(() => true) as Record<Name, string>,
    /** Without what was left as it is. */
    changes,
    canSave: hasChanged && names.every(name => textOf(name).trim()),
    bind: (name: Name) => ({
      value: textOf(name),
      onChangeText: (text: string) => setTyped(others => ({...others, [name]: text})),
    }),
  };
}
