import { beforeEach, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { GlassYarnCancleCommand } from '@edit/edits/fills/GlassYarnCancleCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { PartPropertyChangeCommand } from '@edit/edits/parts/PartPropertyChangeCommand';
import { VIEWS } from '@edit/framework/registries/createView';
import type { CanvasLayer, SketchCanvas } from '@edit/framework/registries/SketchCanvas';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addLeaf } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

/** Keeps its children as the renderer does: a view that is added leaves its former parent. */
class Layer implements CanvasLayer {
  children: Node[] = [];
  alpha = 1;
  visible = true;
  mouseChildren = true;
  x = 0;
  y = 0;
  addChild(view: Node): void {
    this.addChildAt(view, this.children.length);
  }
  addChildAt(view: Node, index: number): void {
    view.parent?.removeChild(view);
    view.parent = this;
    this.children.splice(index, 0, view);
  }
  removeChild(view: Node): void {
    view.parent = null;
    this.children = this.children.filter((other) => other !== view);
  }
  removeChildren(): void {
    for (const view of this.children) this.removeChild(view);
  }
}

class Node extends Layer {
  parent: Layer | null = null;
  container = new Layer();
  updates = 0;
  selected = false;
  constructor(readonly data?: object | null) {
    super();
  }
  update(): void {
    this.updates++;
  }
}
class PartFrameView2D extends Node {}
class PartSectionBreakedView2D extends Node {}
class AreaView2D extends Node {}
class VertexView2D extends Node {}
class PartGlassText extends Node {
  draw(): void {}
}
class BaleItem extends Node {
  position = { set: (): void => {} };
}
Object.assign(VIEWS, { PartFrameView2D, PartSectionBreakedView2D, AreaView2D, VertexView2D, BaleItem, PartGlassText });

let session: Session;
let sketch: Record<string, Layer>;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  // Whatever layer is asked for is there.
  const layers = (): Record<string, Layer> =>
    new Proxy({} as Record<string, Layer>, {
      get: (known, name: string) =>
        (known[name] ??= Object.assign(new Layer(), { select: () => {}, refresh: () => {} })),
    });
  sketch = layers();
  sketch.text = layers() as unknown as Layer;
  Object.assign(sketch, { updateTexts: () => {} });
  session.views.setPanel('sketch', sketch as unknown as SketchCanvas);
});

const shown = (layer: string): unknown[] => sketch[layer]!.children.map(({ data }) => data);

test('views come, go and come back with their records', () => {
  const plan = session.config.project.data!;
  const first = addFirstFrame();
  const second = addBeside(first, DockUtil.RIGHT);
  const counts = (): number[] => ['parts', 'areas', 'vertices', 'bale'].map((layer) => shown(layer).length);
  expect([shown('parts'), shown('areas')]).toEqual([[first, second], plan.areas.toArray()]);
  expect(counts()).toEqual([2, 2, 8, 2]);
  expect((second.view as unknown as Node).container.children).toHaveLength(4);
  session.presenter.undo();
  expect([shown('parts'), counts()]).toEqual([[first], [1, 1, 4, 1]]);
  session.presenter.redo();
  expect(counts()).toEqual([2, 2, 8, 2]);
});

test('each view is drawn once for an edit, its undo and its redo', () => {
  const frame: PartFrameData = addFirstFrame();
  const view = frame.view as unknown as Node;
  const steps = [
    () => run(new PartPropertyChangeCommand(frame, 'label', 'A')),
    () => session.presenter.undo(),
    () => session.presenter.redo(),
    () => run(new PartPropertyChangeCommand(frame, 'label', 'B', { updateAll: true })),
  ];
  for (const step of steps) {
    view.updates = 0;
    step();
    expect(view.updates).toBe(1);
  }
});

test('a view that a tool holds elsewhere stays there', () => {
  const frame = addFirstFrame();
  const view = frame.view as unknown as Node;
  sketch.groupContainer!.addChild(view);
  session.logics.sketch.updateAll();
  expect([shown('parts'), view.parent]).toEqual([[], sketch.groupContainer]);
});

test('a lifted view goes back to where it was', () => {
  const first = addFirstFrame();
  addBeside(first, DockUtil.RIGHT);
  const before = shown('parts');
  const view = first.view as unknown as Node;
  session.logics.sketch.addTempo(view);
  expect([shown('tempo'), shown('parts')]).toEqual([[first], [before[1]]]);
  session.logics.sketch.removeTempo(view);
  expect([shown('tempo'), shown('parts')]).toEqual([[], before]);
});

test('the mark on a glass that is left out is clicked for the glass, to bring it back', () => {
  const leaf = addLeaf(addFirstFrame().area!, '左内开');
  const [glass] = session.config.project.data!.partsOf(PartCode.GLASS);
  run(new GlassYarnCancleCommand([glass!], true));
  const { glassCancleText } = sketch.text as unknown as Record<string, Layer>;
  session.logics.select.click(glassCancleText!.children[0]!);
  expect(session.config.select.selectedItems).toEqual([glass]);
  const entry = session.logics.shortcut.getMenu(leaf, glass!)!.menu.find(({ name }) => name === '玻璃取消');
  expect(entry?.sub?.children[0]?.name).toBe('单块恢复');
});
