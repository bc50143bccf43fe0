interface Answer {
  readonly editType?: string;
  readonly label?: string;
  readonly value?: unknown;
}

/**
 * What was written in words before a window is ordered, such as 备注“左边有空调管”: it may hold for its own place only.
 * @param install the room
 */
export function notesOf(answers: readonly Answer[], install = ''): readonly string[] {
  const written = answers.filter(({ editType, value }) => editType === '2' && value && Number.isNaN(Number(value)));
  const notes = written.map(({ label, value }) => `${label}“${String(value)}”`);
  return [...(install && [`安装位置“${install}”`]), ...new Set(notes)];
}
