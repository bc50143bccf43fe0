import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { ProjectExportPriceCommand } from '@edit/quotation/price/ProjectExportPriceCommand';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { runLoads } from '@edit/server/runLoads';
import { startEditor } from '@tests/fixtures/startEditor';
import { addFormulas } from '../tests/edit/quotation/addFormulas';
import { bench } from './bench';
import { designedPlan, SIZES } from './plans';

startEditor();

function calculated(size: number): ProjectData {
  const plan = designedPlan(size);
  addFormulas(plan);
  new ProjectVaildateSapwoodCommand(plan).execute();
  new ProjectCalculateCommand(plan).execute();
  return plan;
}

// Everything that a plan needs of the server is there.
ProjectPreValidateCommand.prototype.processExecute = async () => {};
Object.defineProperty(ProjectPreValidateCommand.prototype, 'success', { value: true });

await bench('Pricing a plan', SIZES, calculated, (plan) => new ProjectExportPriceCommand(plan).execute());
await bench('Checking and pricing a plan', SIZES, calculated, (plan) =>
  runLoads([new ProjectValidateCommand(plan, false)]),
);
