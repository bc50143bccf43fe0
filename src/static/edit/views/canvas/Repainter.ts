import { type Application, type RenderGroup, Ticker } from 'pixi.js';

/** Paints the stage once after each change of anything on it. While nothing changes, nothing runs. */
export class Repainter {
  /** The repainter that a group tells of its changes. The renderer uses groups again, also for other stages. */
  private static readonly owners = new WeakMap<RenderGroup, Repainter>();

  private frame = 0;
  private painting = false;
  private paused = false;

  constructor(private readonly app: Application) {
    app.stage.enableRenderGroup();
    Repainter.watch(app.stage.renderGroup, this);
    app.canvas.addEventListener('webglcontextrestored', () => this.request());
    this.request();
  }

  request(): void {
    if (this.painting || this.paused) return;
    this.frame ||= requestAnimationFrame((now) => this.paint(now));
  }

  /** @param on whether changes wait. They are painted together afterwards. */
  pause(on: boolean): void {
    this.paused = on;
    cancelAnimationFrame(this.frame);
    this.frame = 0;
    this.request();
  }

  private paint(now: number): void {
    this.frame = 0;
    this.painting = true;
    try {
      this.app.render();
    } finally {
      this.painting = false;
    }
    Ticker.system.update(now);
  }

  /** Every change is told to the group that its object is drawn with. */
  private static watch(group: RenderGroup, owner: Repainter): void {
    const { owners } = Repainter;
    const known = owners.has(group);
    owners.set(group, owner);
    for (const child of group.renderGroupChildren) Repainter.watch(child, owner);
    if (known) return;

    const tell = (): void => owners.get(group)?.request();
    for (const name of ['onChildUpdate', 'onChildViewUpdate'] as const) {
      const note = group[name];
      group[name] = (child) => {
        note.call(group, child);
        tell();
      };
    }
    let changed = true;
    Object.defineProperty(group, 'structureDidChange', {
      get: () => changed,
      set(value: boolean) {
        changed = value;
        if (value) tell();
      },
    });
    const add = group.addRenderGroupChild;
    group.addRenderGroupChild = (child) => {
      Repainter.watch(child, owners.get(group)!);
      add.call(group, child);
    };
  }
}
