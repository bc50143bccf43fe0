/** Shows only the end of a session key, since the whole opens the account. */
export const maskKey = (key: string): string => '*'.repeat(Math.max(0, key.length - 4)) + key.slice(-4);

/** Masks the keys that a stored address or request holds. */
export const maskKeys = (text: string): string =>
  text.replace(/(\b(?:ukey|key)(?:=|"\s*:\s*"))([^"&#\s]+)/g, (_all, name: string, key: string) => name + maskKey(key));
