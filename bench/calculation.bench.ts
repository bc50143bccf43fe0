import { ProjectCalculateCommand } from '@edit/calculation/layout/ProjectCalculateCommand';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { flashvars } from '@edit/framework/session/flashvars';
import { setup } from '@edit/setup';
import { InitDWCommand } from '@edit/workflow/InitDWCommand';
import { ProjectVaildateSapwoodCommand } from '@edit/workflow/ProjectVaildateSapwoodCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { Drawing, rectangle } from '@tests/fixtures/drawing';
import { bench } from './bench';

const SIZES = [50, 500, 5_000];
const COLUMNS = 10;

setup();
DWPresenter.instance.execute(new InitDWCommand({ ...flashvars, store_id: '125' }));
loadDemoCatalog();

/** Windows in rows, each with a mullion, a fixed light and a sash that opens. */
function drawPlan(size: number): ProjectData {
  const { project, product } = DWConfig.instance;
  const plan = (project.data = new ProjectData({ id: 'bench' }));
  const drawing = new Drawing(plan, product.list.get('1101')!);
  for (let i = 0; plan.parts.length < size; i++) {
    const x = (i % COLUMNS) * 1700;
    const y = Math.floor(i / COLUMNS) * 1400;
    const frame = drawing.frame(rectangle(1500, 1200, x, y));
    const [left, right] = drawing.mullion(frame.area!, [x + 600, y + 1200], [x + 600, y]);
    drawing.leaf(left, '固定亮');
    drawing.leaf(right, '右内开');
  }
  return plan;
}

function validated(size: number): ProjectData {
  const plan = drawPlan(size);
  new ProjectVaildateSapwoodCommand(plan).execute();
  return plan;
}

await bench('Finding edge materials', SIZES, drawPlan, (plan) => new ProjectVaildateSapwoodCommand(plan).execute());
await bench('Calculating a plan', SIZES, validated, (plan) => new ProjectCalculateCommand(plan).execute());
