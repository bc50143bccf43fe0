/** Fails, so that the way of an error can be tried: nobody has made the list. */
function walkMissingList(): void {
  const { list } = window as unknown as { list: readonly string[] };
  for (const entry of list) console.log(entry);
}
document.querySelector('#fail')!.addEventListener('click', walkMissingList);

/** Pressing a paragraph toggles its check box, and so does each other one that the pressed mouse enters. */
function chooseByDragging(box: Element): void {
  let isDragging = false;
  const toggle = ({ currentTarget }: Event): void => {
    const check = (currentTarget as Element).querySelector<HTMLInputElement>('input[type=checkbox]');
    if (check) check.checked = !check.checked;
  };
  for (const paragraph of box.querySelectorAll('p')) {
    paragraph.addEventListener('mousedown', (event) => {
      event.preventDefault(); // the press would mark text, and the box would toggle itself once more
      isDragging = true;
      toggle(event);
    });
    paragraph.addEventListener('mouseenter', (event) => isDragging && toggle(event));
    paragraph.addEventListener('click', (event) => event.preventDefault());
  }
  document.addEventListener('mouseup', () => (isDragging = false));
}
// This page has no such box, so its start is the first error to report.
window.addEventListener('load', () => chooseByDragging(document.querySelector('.box')!));
