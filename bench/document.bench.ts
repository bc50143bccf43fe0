import { openPlan } from '@tests/fixtures/plans';
import { startEditor } from '@tests/fixtures/startEditor';
import { bench } from './bench';
import { designedPlan, planFile, SIZES } from './plans';

startEditor();

await bench('Opening a plan', SIZES, planFile, openPlan);

await bench('Writing a plan', SIZES, designedPlan, (plan) => plan.toJSON());

await bench('Children of all parts', SIZES, designedPlan, (plan) =>
  plan.parts.toArray().map((part) => (part as { children?: readonly unknown[] | null }).children?.length),
);

await bench('Parts on all edges and areas', SIZES, designedPlan, (plan) =>
  [...plan.edges.toArray(), ...plan.areas.toArray()].map(({ parts }) => parts?.length),
);
