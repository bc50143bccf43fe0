import { expect, test } from 'vitest';
import { FrameSillHeightChangeCommand } from '@edit/edits/frames/FrameSillHeightChangeCommand';
import { assign } from '@edit/framework/records/assign';
import type { JsonMap } from '@edit/framework/records/VO';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { Random } from '@tests/fixtures/Random';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { saveSlowly, storeWindow } from './planStore';

/** `WALKS=100 npx vitest run …` takes a hundred ways. */
const WALKS = Number(process.env.WALKS ?? 6);
const STEPS = 20;

const server = EditorServer.forTests();

/** Somebody who draws, saves and has bad luck, in any order. The height of the sill tells one state from another. */
class Designer {
  private session!: Session;
  private height = 0;

  constructor(
    private readonly random: Random,
    readonly label: string,
  ) {}

  private get plan() {
    return this.session.config.project.data!;
  }

  private get project() {
    return this.session.logics.project;
  }

  /** Half of them begin with a new plan. */
  async start(): Promise<void> {
    this.session = await server.start({ plan_id: (await storeWindow(server)).id });
    assign(this.plan, { label: this.label, ...(this.random.chance(0.5) && { id: '', edit_time: '' }) });
    this.project.invalidateSave();
    await this.project.work.keepUnsaved();
  }

  readonly steps: Readonly<Record<string, () => unknown>> = {
    draw: () =>
      this.session.presenter.execute(new FrameSillHeightChangeCommand(this.plan, 'sillHeight', ++this.height)),
    undo: () => this.session.presenter.undo(),
    redo: () => this.session.presenter.redo(),
    save: () => run(new ProjectSaveCommand(this.plan, { tip: false })),
    'save, and the answer gets lost': () => this.saveBadly('drop', true),
    'save, and nothing arrives': () => this.saveBadly('status', false),
    'save, and draw meanwhile': () => saveSlowly(server, () => this.steps[this.random.pick(['draw', 'undo'])!]!()),
    'keep it on the device': async () => {
      if (!this.plan.needSave) return;
      const { length } = this.session.prompts;
      this.project.saveLocal(undefined, true);
      await until(() => expect(this.session.prompts.length).toBeGreaterThan(length));
    },
    crash: async () => {
      const { id } = this.plan;
      const kept = this.random.pick(await LocalPlanUtil.list());
      this.session = await server.start(kept ? {} : { plan_id: id });
      if (kept) await this.project.openKept(kept);
      await until(() => expect(this.session.presenter.executing).toBe(false));
    },
  };

  private async saveBadly(action: string, after: boolean): Promise<void> {
    await server.spoil({ match: 'userplan/create', action, after, times: 1 });
    await run(new ProjectSaveCommand(this.plan, { tip: false }));
  }

  /** Where a page that goes now would leave what is on the screen; none when it would be lost. */
  async findWork(): Promise<string[]> {
    await this.project.work.keepUnsaved(); // as the page does when its user rests
    const height = this.plan.sillHeight;
    const kept = (await LocalPlanUtil.list()).filter(({ file }) => file.sillHeight === height);
    if (this.project.work.isUnsaved) return kept.map(() => 'offered again');
    if (kept.some(({ isWanted }) => isWanted)) return ['kept'];
    const { datas } = await server.call('platform userplan/getone', { id: this.plan.id });
    return ((datas as JsonMap).jsondata as JsonMap).sillHeight === height ? ['stored'] : [];
  }
}

test.each(Array.from({ length: WALKS }, (_none, i) => i + 1))(
  'whatever happens to a plan between two saves, it is somewhere, and once: way %i',
  async (seed) => {
    const random = new Random(seed);
    const designer = new Designer(random, `第${seed}条路`);
    await designer.start();
    const way: string[] = [];
    for (let i = 0; i < STEPS; i++) {
      way.push(random.pick(Object.keys(designer.steps))!);
      await designer.steps[way.at(-1)!]!();
      const { list } = (await server.call('platform userplan/list', {})).datas as { list: JsonMap[] };
      const plans = list.filter(({ planname }) => planname === designer.label);
      expect([(await designer.findWork()).length > 0, plans.length < 2], way.join(', ')).toEqual([true, true]);
    }
    for (const { id } of await LocalPlanUtil.list()) await LocalPlanUtil.remove(id);
  },
);
