import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { startEditor } from '@tests/fixtures/startEditor';
import { bench } from './bench';
import { designedPlan, SIZES } from './plans';

startEditor();

function validated(size: number): ProjectData {
  const plan = designedPlan(size);
  new ProjectVaildateSapwoodCommand(plan).execute();
  return plan;
}

await bench('Finding edge materials', SIZES, designedPlan, (plan) => new ProjectVaildateSapwoodCommand(plan).execute());
await bench('Calculating a plan', SIZES, validated, (plan) => new ProjectCalculateCommand(plan).execute());
