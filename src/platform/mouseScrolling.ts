/** Does nothing on phones, where a finger scrolls every list. */
export function enableMouseScrolling(): void {}
