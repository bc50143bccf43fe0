/** Numbers as people type and paste them, with plain digits, and without the commas between their thousands. */
export const plainNumber = (text: string): string =>
  text
    .normalize('NFKC')
    .replaceAll('−', '-')
    .replace(/(?<![\d.,])\d{1,3}(,\d{3})+(?![\d,])/g, (number) => number.replaceAll(',', ''));
