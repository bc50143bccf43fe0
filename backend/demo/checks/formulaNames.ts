import type { PartKind } from '../definitions/quotation';

const words = (text: string): readonly string[] => text.trim().split(/\s+/);

/** Names that clients can give a value, by the part that the value belongs to. */
const NAMES = {
  plan: words(`cnt cntk cntzjl cntzg cntzs cntzb bldscnt kth dkwth dkhigh dkarea skarea jqzarea kbzqh skbzqh xkbzqh
    cthigh xczlhz mdzk mdtp mdcode`),
  corner: words('zpmz zprc zawth zbwth zzjjd zaprc zbprc zacid zbcid zaclu zbclu zatp zbtp zcpid zxlid zmkbh zisab'),
  frame: words(`kprc kwth khigh karea kaprc kbprc kzprc kadj kbdj khc kwjhigh kgdarea khdarea kblarea khbgwth kbys kths
    kxzarea kzjarea fahigh falen kzcnt kgcnt khcnt khbcnt kbcnt kscnt kfcnt fgcnt karcn kxz btyt btbs kbsl ygcnt hgcnt
    xacnt hacnt ktcnt kacid kbcid kzcid kaclu kbclu katp kbtp kztp kstp kgbh procode kmbid kdbid kfabh kfamc btwz kfspp
    kcpid kxlid kiszk kisab kmbyz kdbyz kisdk`),
  leaf: words(`zswth zshigh zsarea zsprc zsnwth zsnhigh zsbwth zsswth zshcnt zsbcnt zsscnt zsfcnt zsfg zsgd zsbszt zssszt
    zssyf zsxyf zszyf zsyyf zszhk`),
  sash: words(`sztcnt swth shigh sarea sprc sfjg snwth snhigh sjwth sjhigh snarea sth wjsum blsum gysum blyks blfks
    isqx`),
  /** Of the part itself, whatever it is; a number may follow the name. */
  own: words(`stier bltpid zsbhigh zsshigh dshigh blprc blhd zkhd len blfaprc xlzk wjid wjna wjnum wjtpid blfanum ssnum
    swnum blfa blgy blgynum zsblfa zsblfanum zsblgy zsblgytpid zsblgynum zssw zsswnum bltpna blna blgytpid zkhds`),
};

const FUNCTIONS = words(`floor round ceil abs float string wjlsd wjlzd kzscnt wjidbh zswjbh clcd clbh gjdjx propa propb
  propc propd prope propf kbltpidmj kbltpmj kblnamj kblnummj kblgyidmj kblgynummj kblgymj kblmj kgymj kfamj kqxmj kbgsnum
  pskcnt wjprop blprop dsprop pricebl pricegy wjpjsl pricefa`);

const OF_FRAME = [...NAMES.plan, ...NAMES.frame, ...NAMES.own];
const OF_LEAF = [...OF_FRAME, ...NAMES.leaf];
const OF_SASH = [...OF_LEAF, ...NAMES.sash];

const KNOWN: Readonly<Record<PartKind, ReadonlySet<string>>> = {
  K: new Set(OF_FRAME),
  T: new Set(OF_FRAME),
  ZHK: new Set(OF_LEAF),
  ZS: new Set(OF_LEAF),
  D: new Set(OF_SASH),
  S: new Set(OF_SASH),
  ZJL: new Set([...NAMES.plan, ...NAMES.corner, ...NAMES.own]),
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
    if (!FUNCTIONS.includes(name) && !options.includes(name)) return `"${name}" has no value for this part`;
  }
  return undefined;
}
