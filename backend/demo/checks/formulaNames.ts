import { QuotationVariable, type VariableCategory } from '../../../src/static/edit/codes/QuotationVariable';
import type { PartKind } from '../definitions/quotation';

const words = (text: string): readonly string[] => text.trim().split(/\s+/);

/** Names that have a value for some part, by the part that the value belongs to. */
const namesOf = (...categories: readonly VariableCategory[]): ReadonlySet<string> => {
  const { VARIABLES, WITHOUT_VALUE } = QuotationVariable;
  const names = [...VARIABLES.keys()].filter((name) => !WITHOUT_VALUE.has(name));
  return new Set(names.filter((name) => categories.includes(VARIABLES.get(name)!.category)));
};

/** `current` are those of the part itself, whatever it is; a number may follow the name. */
const OF_FRAME = namesOf('project', 'frame', 'current');
const OF_LEAF = namesOf('project', 'frame', 'leaf', 'current');
const OF_SASH = namesOf('project', 'frame', 'leaf', 'fan', 'current');

const KNOWN: Readonly<Record<PartKind, ReadonlySet<string>>> = {
  K: OF_FRAME,
  T: OF_FRAME,
  ZHK: OF_LEAF,
  ZS: OF_LEAF,
  D: OF_SASH,
  S: OF_SASH,
  ZJL: namesOf('project', 'corner', 'current'),
};

/** Variables that the rules of a bar may test, to pick another profile. */
export const RULE_NAMES: ReadonlySet<string> = new Set(
  words(`K_WAI K_NEI K_MJ K_GAO K_KUAN K_JXLX K_HGAO K_ZSCODE K_WCCL T_SX TDK S_GAO S_KUAN S_MJ S_BLHD S_KZSCODE S_WCCL
    ZH_SBLHD ZH_ZSCODE S_ZSCODE YFJC YFCL CLCD FABH WCCL LDDJ HOLE_THICKNESS`),
);

/** What is wrong with a formula for a part of this kind; `options` are the order options whose answers it may use. */
export function formulaFault(formula: string, kind: PartKind, options: readonly string[]): string | undefined {
  const bare = formula.replace(/'[^']*'/g, '');
  if (bare.includes("'")) return 'a quote is not closed';
  if (/(^|[^<>=!])=([^=]|$)/.test(bare)) return '"=" compares nothing, "==" does';
  for (const [name] of bare.matchAll(/[A-Za-z_]\w*/g)) {
    const known = KNOWN[kind];
    if (known.has(name) || known.has(name.replace(/\d+$/, ''))) continue;
    if (!QuotationVariable.METHODS.has(name) && !options.includes(name)) return `"${name}" has no value for this part`;
  }
  return undefined;
}
