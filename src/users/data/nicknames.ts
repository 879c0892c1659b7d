interface Named {
  nickname?: string;
}

/** Orders by character code, whatever the case. "_" stands after capitals, before small letters. */
export function byNickname(fold: 'toUpperCase' | 'toLowerCase' = 'toUpperCase') {
  return (one: Named, other: Named): number => {
    const a = one.nickname?.[fold]() ?? '';
    const b = other.nickname?.[fold]() ?? '';
    return Number(a > b) - Number(a < b);
  };
}
