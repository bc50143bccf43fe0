/**
 * Holds the words of the formula language in one table, NAMES, and derives the lookups from it
 * once, when the module loads. The table nests category, value type and variable name, with the
 * Chinese label innermost. VARIABLES flattens it to find category and type by name; ZHCN turns it
 * round to find the name by label. A new entry in the table thus reaches VARIABLES by itself, and
 * ZHCN too if its label isn't empty, while WITHOUT_VALUE and METHODS are word lists of their own.
 * The patterns pick quoted texts and names out of a formula.
 */
export type VariableCategory = keyof typeof NAMES;

/**
 * Both fields come from the variable's place in NAMES: zisab stands under corner and boolean, so
 * its entry is { category: 'corner', type: 'boolean' }. Moving a name to another group therefore
 * changes its entry. VARIABLES needs a cast to this type because Object.entries gives plain string
 * keys; what keeps the cast true is the satisfies clause on NAMES.
 */
interface VariableInfo {
  /** Which provider has the value. */
  category: VariableCategory;
  /**
   * The satisfies clause on NAMES takes the permitted groups from this union, so a group with
   * another key doesn't compile until it is added here. A category may leave groups out: transfer
   * has only text. An annotation in place of satisfies would lose the literal keys of NAMES and
   * widen VariableCategory to string.
   */
  type: 'number' | 'text' | 'boolean';
}

/** Every variable by category and type, with the Chinese name that formulas may use instead. */
const NAMES = {
  project: {
    number: {
      cnt: '樘数',
      cntk: '方案框数',
      cntzjl: '方案转角数',
      cntzg: '方案固定数',
      cntzs: '方案带纱整扇数',
      cntzb: '方案玻扇数带固定',
      bldscnt: '方案玻扇数',
      kth: '墙厚',
      dkwth: '方案洞口宽',
      dkhigh: '方案洞口高',
      dkarea: '方案洞口面积',
      skarea: '方案框面积',
      jqzarea: '方案精确面积',
      kbzqh: '',
      skbzqh: '上扣板占墙后',
      xkbzqh: '下扣板占墙后',
      cthigh: '窗台高',
      xczlhz: '型材总重量',
      mdzk: '客户折扣',
    },
    text: { mdtp: '客户类型ID', mdcode: '客户编号' },
  },
  corner: {
    number: {
      zpmz: '转角米重',
      zprc: '转角单价',
      zawth: '转角A面宽',
      zbwth: '转角B面宽',
      zzjjd: '转角角度',
      zaprc: '转角A色加价',
      zbprc: '转角B色加价',
    },
    text: {
      zacid: '转角A色ID',
      zbcid: '转角B色ID',
      zaclu: '转角A色名称',
      zbclu: '转角B色名称',
      zatp: '转角A色类型ID',
      zbtp: '转角B色类型ID',
      zcpid: '转角产品ID',
      zxlid: '转角系列ID',
      zmkbh: '',
    },
    boolean: { zisab: '转角是否双色' },
  },
  frame: {
    number: {
      kprc: '框单价',
      kwth: '框宽',
      khigh: '框高',
      karea: '框面积',
      kaprc: 'A色加价',
      kbprc: 'B色加价',
      kzprc: 'Z色加价',
      kadj: 'A色单价',
      kbdj: 'B色单价',
      khc: '总弧长',
      kwjhigh: '',
      kgdarea: '固定总面积',
      khdarea: '整扇面积和',
      kblarea: '玻璃面积总和',
      khbgwth: '框活玻真实宽',
      kbys: '扣板余数',
      kths: '框厚',
      kxzarea: '框精确面积',
      kzjarea: '框转角面积',
      fahigh: '立面弧高',
      falen: '立面弧长',
      kzcnt: '整扇固定数',
      kgcnt: '固定数',
      khcnt: '整扇数',
      khbcnt: '框活玻数',
      kbcnt: '玻扇数',
      kscnt: '纱扇数',
      kfcnt: '防盗扇数',
      fgcnt: '分隔数',
      karcn: '圆弧数',
      kxz: '异形状态',
      btyt: '包套用途',
      btbs: '包边数',
      kbsl: '扣板数',
      ygcnt: '异形固定数',
      hgcnt: '平面弧固定数',
      xacnt: '立面弧框梃数量',
      hacnt: '平面弧弯弧框梃数',
      ktcnt: '梃数',
      kszjcs: '梃十字交叉数',
      ktzjcs: '梃T字交叉数',
      ktyxjcs: '异形框梃交叉数',
    },
    text: {
      kacid: 'A色ID',
      kbcid: 'B色ID',
      kzcid: 'Z色ID',
      kaclu: '',
      kbclu: '',
      katp: 'A色类型ID',
      kbtp: 'B色类型ID',
      kztp: 'Z色类型ID',
      kstp: '框扇组合',
      kgbh: '框固定编号',
      procode: '产品编号',
      kbfnum: '',
      kmbid: '框内面玻ID',
      kdbid: '框内底玻ID',
      kfabh: '框方案编号',
      kfamc: '框方案名称',
      btwz: '包套位置',
      kfspp: '附属品牌',
      kcpid: '框产品ID',
      kxlid: '框系列ID',
      kmkbh: '',
    },
    boolean: {
      kiszk: '是否主框',
      kisab: '是否断桥',
      kmbyz: '框内面玻一致',
      kdbyz: '框内底玻一致',
      kisdk: '框是否打断',
    },
  },
  stick: {
    text: { tfabh: '梃方案编号', tlclx: '梃两侧类型' },
    boolean: { lapad: 'A端打断', lapbd: 'B端打断' },
  },
  transfer: {
    text: { zhfabh: '转换框方案编号' },
  },
  leaf: {
    number: {
      zswth: '整扇宽',
      zshigh: '整扇高',
      zsarea: '整扇面积',
      zsprc: '整扇单价',
      zsnwth: '整扇内空宽',
      zsnhigh: '整扇内空高',
      zsbwth: '整扇玻扇真实宽',
      zsswth: '整扇纱扇真实宽',
      hlwth: '玻璃护栏宽',
      hlhigh: '玻璃护栏高',
      hlarea: '玻璃护栏面积',
      zshcnt: '整扇单扇数',
      zsbcnt: '整扇玻扇数',
      zsscnt: '整扇纱扇数',
      zsfcnt: '整扇防盗扇数',
      zsfg: '整扇分隔数',
      zsgd: '整扇轨道数',
      zsbszt: '整扇玻扇中梃数',
      zssszt: '整扇纱扇中梃数',
      zsbcwth: '整扇宽度去空扇',
      zsbcmj: '整扇面积去空扇',
      zsbprice: '整扇玻方单价',
      zsgyprc: '整扇玻工单价',
    },
    text: {
      zssyf: '整扇上依附',
      zsxyf: '整扇下依附',
      zszyf: '整扇左依附',
      zsyyf: '整扇右依附',
      zsfabh: '整扇方案编号',
      zsmbbh: '整扇模板编号',
    },
    boolean: { zszhk: '含转换框', hlqy: '启用玻璃护栏' },
  },
  fan: {
    number: {
      sztcnt: '扇中横数',
      sgdh: '扇轨道号',
      swth: '扇宽',
      shigh: '扇高',
      sarea: '扇面积',
      sprc: '扇加价',
      sfjg: '扇防盗隔条间隔',
      snwth: '玻璃真实宽',
      snhigh: '内空高',
      sjwth: '扇真实宽含辅料',
      sjhigh: '扇真实高含辅料',
      sgwth: '扇真实宽',
      sghigh: '扇真实高',
      snarea: '玻璃真实面积',
      sth: '玻方厚',
      wjsum: '总五金单价',
      blsum: '',
      gysum: '',
      blyks: '圆孔数',
      blfks: '方孔数',
      wjsdg: '五金扇底高',
      blzdhd: '玻方最厚玻璃',
      swprice: '纱网单价',
      blyxcode: '玻璃异形类型',
    },
    text: { dsfabh: '扇方案编号', dsxczl: '型材重', dsblzl: '玻璃重', dszzl: '单扇总重量' },
    boolean: { isqx: '取消玻纱', isyx: '是否矩形' },
  },
  section: {
    number: {
      laprev: '工艺模板翻转',
      sarc: '构件形状',
      wjx: '五金距料头长',
      wjxd: '五金扇底高度',
      djclx: '搭接梃中线距料头长',
      djclbx: '搭接梃标尺距料头长',
      xcwth: '型材宽',
      xchigh: '型材高',
      xclen: '型材长',
      xcaqj: 'A端切角',
      xcbqj: 'B端切角',
      xcpyl: '构件偏移量',
      lapajgx: 'A端搭接见光线',
      lapbjgx: 'B端搭接见光线',
    },
    text: {
      xcbh: '型材编号',
      jgfx: '型材加工面',
      wjmc: '绑定五金名称',
      wjkm: '五金孔码',
      xsbm: '铣榫机器识别码',
      djclbm: '搭接梃机器识别码',
      xcanum: 'A端搭接材料编号',
      xcbnum: 'B端搭接材料编号',
    },
    boolean: { iska: 'A端搭接空', iskb: 'B端搭接空', djclfz: '' },
  },
  current: {
    number: {
      stier: '玻璃层数',
      bltpid: '玻璃类型ID',
      zsbhigh: '整扇玻扇高',
      zsyflen: '整扇标尺长',
      zsshigh: '整扇纱扇高',
      dshigh: '单扇真实高',
      blprc: '玻璃单价',
      blhd: '玻璃厚',
      zkhd: '玻中空厚度',
      len: '标尺长',
      kzlxch: '框主料截面高',
      kzlxcw: '框主料截面宽',
      szlxch: '扇主料截面高',
      blfaprc: '玻方单价',
      szlxcw: '扇主料截面宽',
      blgyprc: '玻工单价',
      zsblprc: '整扇玻单价',
      xlzk: '系列折扣',
    },
    text: {
      wjid: '五金品类ID',
      wjna: '五金名称',
      wjnum: '五金编号',
      wjtpid: '五金类型ID',
      blfanum: '玻方编号',
      ssnum: '',
      swna: '纱网名称',
      swnum: '纱网编号',
      blfa: '玻方名称',
      blgy: '玻工名称',
      blgynum: '玻工编号',
      zsblfa: '整扇玻方名称',
      zsblfanum: '整扇玻方编号',
      zsblgy: '整扇玻工名称',
      zsblgytpid: '整扇玻工类型ID',
      zsblgynum: '整扇玻工编号',
      zssw: '整扇纱名称',
      zsswnum: '整扇纱编号',
      bltpna: '玻璃类型',
      blna: '玻璃名称',
      blgytpid: '玻工类型ID',
      zkhds: '玻中空字符',
      zsblname: '整扇玻名称',
      mdsx: '客户属性',
    },
  },
} satisfies Record<string, Partial<Record<VariableInfo['type'], Record<string, string>>>>;

/** The words of the formula language. Stored formulas use them, so they stay as they are. */
export abstract class QuotationVariable {
  /**
   * Each name becomes one pair: cnt under project and number gives ['cnt', { category: 'project',
   * type: 'number' }]. Names must be unique across the whole table, not just within their group,
   * since a Map keeps the last of equal keys and the earlier entry would vanish without an error.
   * Labels play no part here, so kbzqh is included though its label is empty; ZHCN skips it, as
   * empty labels would all share one key. The initializer reads NAMES at load, so the table must
   * stand above the class.
   */
  static readonly VARIABLES: ReadonlyMap<string, VariableInfo> = new Map(
    Object.entries(NAMES).flatMap(([category, types]) =>
      Object.entries(types).flatMap(([type, names]) =>
        Object.keys(names).map((name) => [name, { category, type } as VariableInfo] as const),
      ),
    ),
  );

  /** Variables by their Chinese name. */
  static readonly ZHCN: ReadonlyMap<string, string> = new Map(
    Object.values(NAMES).flatMap((types) =>
      Object.values(types).flatMap((names) =>
        Object.entries(names as Record<string, string>).flatMap(([name, label]) => (label ? [[label, name]] : [])),
      ),
    ) as [string, string][],
  );

  /** Known to the language, but no part has a value for them. */
  static readonly WITHOUT_VALUE: ReadonlySet<string> = new Set(
    (
      'kszjcs ktzjcs ktyxjcs kbfnum kmkbh tfabh tlclx lapad lapbd hlqy hlwth hlhigh hlarea zsfabh zsmbbh zsbcwth zsbcmj ' +
      'zsbprice zsgyprc zhfabh sgdh sgwth sghigh wjsdg isyx dsfabh dsxczl dsblzl dszzl blzdhd swprice blyxcode laprev jgfx ' +
      'wjmc djclbx xcpyl lapajgx lapbjgx djclfz swna zsyflen kzlxch kzlxcw szlxch szlxcw blgyprc zsblprc zsblname mdsx'
    ).split(' '),
  );

  /** Names of the functions; none of them is ever a variable. */
  static readonly METHODS: ReadonlySet<string> = new Set(
    (
      'floor round ceil abs float string wjlsd wjlzd kzscnt wjidbh zswjbh clcd clbh gjdjx propa propb propc propd ' +
      'prope propf kbltpidmj kbltpmj kblnamj kblnummj kblgyidmj kblgynummj kblgymj kblmj kgymj kfamj kqxmj kbgsnum ' +
      'pskcnt wjprop blprop dsprop pricebl pricegy wjpjsl pricefa'
    ).split(' '),
  );

  /**
   * Quotes have no escape: a text ends at the next single quote, so 'ab'+'c' gives 'ab' and 'c'.
   * VARIABLE_REG tries the same form first, so that a word inside quotes is consumed with its text
   * and not matched as a name. All three patterns are shared objects with the g flag, so test and
   * exec move lastIndex: after test has matched 'ab', a second test on that string starts at 4 and
   * fails. replace starts from 0 again.
   */
  static readonly STR_REG = /'[^']*'/g;
  /** A Chinese name, or what stands where one would. */
  static readonly VARIABLE_CN = /[\u4e00-\u9fa5A-Z]+/g;
  /** A quoted text or a name. */
  static readonly VARIABLE_REG = /'[^']*'|[A-Za-z_]\w*/g;
}
