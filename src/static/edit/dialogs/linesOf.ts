/** A text as it reads on the page, with an end of line wherever that breaks one. */
export function linesOf(node: Text): string {
  const range = document.createRange();
  let lines = '';
  let middle = Infinity; // of the last letter, which may be higher than its line
  for (const [i, letter] of node.data.split('').entries()) {
    range.setStart(node, i);
    range.setEnd(node, i + 1);
    const { bottom, top } = range.getBoundingClientRect();
    if (top > middle && !lines.endsWith('\n')) lines += '\n';
    if (bottom) middle = (top + bottom) / 2;
    lines += letter;
  }
  return lines;
}
