import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { Memo } from '@edit/framework/records/Memo';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';
import { startEditor } from '@tests/fixtures/startEditor';
import { buildDemoStore } from '../backend/demo/DemoStore';
import { bench } from './bench';
import { designedPlan, SIZES } from './plans';

startEditor();

const KINDS: Readonly<Record<string, string>> = { K: 'frame', T: 'stick', ZS: 'leaf', D: 'fan', S: 'fan' };
const { limits, priceItems } = buildDemoStore();
const formulas = [...limits, ...priceItems]
  .flatMap(({ type, formula, price, area }) =>
    [formula, price, area].map((text) => [KINDS[String(type)], text] as const),
  )
  .filter((entry): entry is readonly [string, string] => Boolean(entry[0] && entry[1]));

/** A thousand formulas of the demo store, each for parts of its kind in turn. */
function compute(plan: ProjectData, texts = formulas): void {
  const parts = new Map(
    Object.values(KINDS).map((code) => [code, plan.parts.find('code', code) as readonly PartData[]]),
  );
  Memo.within(() => {
    for (let i = 0; i < 1_000; i++) {
      const [code, text] = texts[i % texts.length]!;
      const found = parts.get(code)!;
      const { error } = VariableUtil.value(text, found[i % found.length]!, plan);
      if (error) throw new Error(error);
    }
  });
}

let pass = 0;
await bench('A thousand formulas', SIZES, designedPlan, (plan) => compute(plan));
await bench('A thousand new formulas', SIZES, designedPlan, (plan) => {
  pass++;
  compute(
    plan,
    Array.from({ length: 1_000 }, (_, i) => {
      const [code, text] = formulas[i % formulas.length]!;
      return [code, `${text}+${pass * 1_000 + i}`] as const;
    }),
  );
});
