import {useState} from 'react';

/** The texts of a form, which begin as the account has them and may none be empty. */
export function useRequiredFields<Name extends string>(stored: Record<Name, string | undefined>) {
  const names = Object.keys(stored) as Name[];
  const [typed, setTyped] = useState<Partial<Record<Name, string>>>({});
  const textOf = (name: Name) => typed[name] ?? String(stored[name] ?? '');
  return {
    values: Object.fromEntries(names.map(name => [name, textOf(name)])) as Record<Name, string>,
    canSave:
      names.every(name => textOf(name).trim()) &&
      names.some(name => textOf(name) !== String(stored[name])),
    bind: (name: Name) => ({
      value: textOf(name),
      onChangeText: (text: string) => setTyped(others => ({...others, [name]: text})),
    }),
  };
}
