interface WithNickname {
  nickname?: string;
}

/**
 * Creates a comparator that sorts nicknames by character code and ignores their case. With
 * `toUpperCase`, "_" comes after the letters. With `toLowerCase`, it comes before them.
 */
export function createNicknameComparator(
  caseMethod: 'toUpperCase' | 'toLowerCase' = 'toUpperCase',
) {
  return (first: WithNickname, second: WithNickname): number => {
    const a = first.nickname?.[caseMethod]() ?? '';
    const b = second.nickname?.[caseMethod]() ?? '';
    return Number(a > b) - Number(a < b);
  };
}
