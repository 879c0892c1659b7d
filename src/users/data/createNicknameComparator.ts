interface WithNickname {
  nickname?: string;
}

/** Orders by character code, whatever the case. "_" stands after capitals, before small letters. */
export function createNicknameComparator(
  caseMethod: 'toUpperCase' | 'toLowerCase' = 'toUpperCase',
) {
  return (first: WithNickname, second: WithNickname): number => {
    const a = first.nickname?.[caseMethod]() ?? '';
    const b = second.nickname?.[caseMethod]() ?? '';
    return Number(a > b) - Number(a < b);
  };
}
