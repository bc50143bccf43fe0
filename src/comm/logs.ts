import { dateFormatForSecond, readJson, removeData, saveData } from './tooler';

interface LogEntry {
  readonly data: unknown;
  /** "2027-01-05 09:30:00" */
  readonly time: string;
}

const KEY = 'logs';

/** The app's own diary, for developers. */
export function addLog(data: unknown): void {
  saveData(KEY, JSON.stringify([...readLogs(), { data, time: dateFormatForSecond(Date.now(), true) }]));
}

export const readLogs = (): LogEntry[] => readJson<LogEntry[]>(KEY) ?? [];
export const clearLogs = (): void => removeData(KEY);
