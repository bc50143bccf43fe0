import { buildPlanFile, openPlan, planSession } from '@tests/fixtures/plans';
import { bench } from './bench';

const SIZES = [200, 2_000];

planSession();

await bench('Opening a plan', SIZES, buildPlanFile, openPlan);

await bench(
  'Writing a plan',
  SIZES,
  (size) => openPlan(buildPlanFile(size)),
  (plan) => plan.toJSON(),
);

await bench(
  'Children of all parts',
  SIZES,
  (size) => openPlan(buildPlanFile(size)),
  (plan) => plan.parts.toArray().map((part) => (part as { children?: readonly unknown[] | null }).children?.length),
);

await bench(
  'Parts on all edges and areas',
  SIZES,
  (size) => openPlan(buildPlanFile(size)),
  (plan) => [...plan.edges.toArray(), ...plan.areas.toArray()].map(({ parts }) => parts?.length),
);
