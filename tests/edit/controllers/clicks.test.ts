import { beforeEach, expect, test } from 'vitest';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { PartImageData } from '@edit/document/parts/PartImageData';
import { PartTextData } from '@edit/document/texts/PartTextData';
import { ReferRegistry } from '@edit/framework/registries/ReferRegistry';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addLeaf } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let frame: PartFrameData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  frame = addFirstFrame();
});

/** There is no canvas: a pixel is a millimetre of the sketch. */
function click(view: object, x = 0, y = 0): readonly unknown[] {
  ReferRegistry.stagePoisiton = { x, y };
  session.logics.select.click(view);
  return session.config.select.selectedItems;
}

test('a note is selected, but not the height of the feet, which is written like one', () => {
  const [note, feet] = ['text', 'feet'].map((type) => new PartTextData({ type, label: '80' }));
  session.config.project.data!.texts.set(note!.id, note!);
  expect(click({ className: 'PartText', data: note })).toEqual([note]);
  expect(click({ className: 'PartFeetText', data: feet })).toEqual([]);
});

test('a photo behind a frame is clicked along its edge; everywhere else the frame and what is in it are', () => {
  const leaf = addLeaf(frame.area!, '左内开');
  const [fan] = childrenOf(leaf, PartCode.FAN);
  const [bar] = childrenOf(leaf, PartCode.SECTION_FAN).concat(childrenOf(fan!, PartCode.SECTION_FAN));
  const photo = new PartImageData({ id: 'photo', sourceType: '2' });
  const place = (left: number, top: number): void => {
    const [right, bottom] = [left + 800, top + 600];
    const corners = [left, right, right, left].map((x, i) => ({ x, y: i < 2 ? top : bottom }));
    photo.view = { corners };
  };
  place(9500, 9500);
  session.config.project.data!.images.set(photo.id, photo);
  expect(click({ data: fan }, 9510, 9800)).toEqual([photo]);
  expect(click({ data: fan }, 9496, 9800)).toEqual([photo]); // aimed at the line
  expect(click({ data: fan }, 9700, 9800)).toEqual([fan]);
  expect(click({ data: fan }, 9490, 9800)).toEqual([fan]);
  expect(click({ data: bar }, 9510, 9800)).toEqual([bar]);
  place(8500, 9500); // it stands out at the left
  expect(click({ data: fan }, 9290, 9800)).toEqual([fan]);
});
