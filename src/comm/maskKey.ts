/** The session key opens the account to whoever reads it, so only its end is shown. */
export const maskKey = (key: string): string => '*'.repeat(Math.max(0, key.length - 4)) + key.slice(-4);

/** Masks the keys that a stored address or request holds. */
export const maskKeys = (text: string): string =>
  text.replace(/(\b(?:ukey|key)(?:=|"\s*:\s*"))([^"&#\s]+)/g, (_all, name: string, key: string) => name + maskKey(key));
