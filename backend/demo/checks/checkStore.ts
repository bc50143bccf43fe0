import { FILES } from '../addresses';
import type { PartKind } from '../definitions/quotation';
import { FIXED, GLASS, MESH, SCREEN } from '../definitions/schemes';
import type { DemoRecord, DemoStore } from '../DemoStore';
import type { EdgeMaterial } from '../derivation/edgeMaterials';
import type { Component, Corner, Fan, Frame, Leaf, Mullion, Transfer } from '../derivation/schemes';
import type { Section } from '../derivation/sections';
import { CASING_OPTIONS, profilesOf } from '../derivation/seriesSections';
import { formulaFault, RULE_NAMES } from './formulaNames';

type Table = { [K in keyof DemoStore]: DemoStore[K] extends readonly DemoRecord[] ? K : never }[keyof DemoStore];
type Faults = Iterable<string>;

/**
 * Compares the records with what clients rely on. A contradiction would only show as a bar without a section, a price
 * of nothing or an opening that can't be filled, so it stops the program here, and names the record.
 */
export function checkStore(store: DemoStore): void {
  const rules = [
    values,
    references,
    places,
    defaults,
    profiles,
    edges,
    schemes,
    products,
    glass,
    colours,
    options,
    formulas,
  ];
  const faults = rules.flatMap((rule) => [...rule(store)]);
  if (faults.length > 0) throw new Error(`The demo store contradicts itself:\n${faults.join('\n')}`);
}

/** Every value behind a path such as "fans.parts.id", through lists. */
function reach(record: unknown, path: string): unknown[] {
  return path
    .split('.')
    .reduce<unknown[]>((found, key) => found.flatMap((item) => (item as DemoRecord)[key] ?? []), [record]);
}

const idOf = (record: DemoRecord): string => String(record.id ?? record.color_id ?? record.turn_id ?? record.name);

const CATALOG: readonly Table[] = [
  ...(['brands', 'series', 'products', 'categories', 'frames', 'mullions', 'leaves', 'transfers', 'corners'] as const),
  ...(['sections', 'edgeMaterials', 'cornerMaterials', 'glassSchemes', 'glasses', 'screens', 'meshes'] as const),
  ...(['technics', 'hardware', 'packs', 'colours', 'orderOptions', 'cornerOptions', 'customers'] as const),
];

/** Clients read null and "" as 0, "0" as no record and the colour "1" as no colour. */
function* values(store: DemoStore): Faults {
  for (const table of CATALOG) {
    const known = new Set<string>();
    for (const record of store[table]) {
      const name = `${table} ${idOf(record)}`;
      if (typeof record.id !== 'string' || !/^[1-9]\d*$/.test(record.id)) yield `${name}: its id is no number above 0`;
      if (known.has(idOf(record))) yield `${name}: another record has this id`;
      known.add(idOf(record));
      yield* emptyValues(record, name, store);
    }
  }
  if (store.colours.some(({ id }) => id === '1')) yield 'colours 1: this id means no colour';
}

function* emptyValues(value: unknown, name: string, store: DemoStore): Faults {
  if (value === null || value === undefined || value === '' || Number.isNaN(value)) yield `${name}: left empty`;
  else if (typeof value === 'string' && value.startsWith(FILES) && !store.files.has(value))
    yield `${name}: there is no file ${value}`;
  else if (typeof value === 'object')
    // Clients look for other brands' ids in this text.
    for (const [key, item] of Object.entries(value))
      if (key !== 'fs_brand_id') yield* emptyValues(item, `${name} ${key}`, store);
      else if (item !== '') yield `${name}: ${key} must stay empty`;
}

const REFERENCES: readonly (readonly [from: Table, path: string, to: Table])[] = [
  ['series', 'brand_id', 'brands'],
  ['products', 'sys_id', 'series'],
  ['frames', 'pro_id', 'products'],
  ['frames', 'sys_id', 'series'],
  ['mullions', 'pro_id', 'products'],
  ['mullions', 'sys_id', 'series'],
  ['leaves', 'pro_id', 'products'],
  ['leaves', 'sys_id', 'series'],
  ['transfers', 'sys_id', 'series'],
  ['corners', 'sys_id', 'series'],
  ['leaves', 'conver_id', 'transfers'],
  ['leaves', 'conver_arr.conver_id', 'transfers'],
  ['sections', 'mids', 'sections'],
  ['sections', 'sys_id', 'series'],
  ['seriesSections', 'sys_id', 'series'],
  ['cornerMaterials', 'turn_id', 'corners'],
  ['cornerMaterials', 'mid_arr', 'sections'],
  ['glassSchemes', 'layers.option_glass_ids', 'glasses'],
  ['glassSchemes', 'option_technics_ids', 'technics'],
  ['packs', 'accessories_id', 'hardware'],
  ['packs', 'metal_ids.id', 'hardware'],
  ['hardware', 'model_z_id', 'hardwareModels'],
  ['seriesColours', 'color_id', 'colours'],
  ['seriesColours', 'sys_id', 'series'],
  ['orderOptions', 'sys_id', 'series'],
  ['cornerOptions', 'turn_id', 'corners'],
  ['cornerPackRules', 'turn_id', 'corners'],
  ['priceItems', 'sys_id', 'series'],
];

function* references(store: DemoStore): Faults {
  const ids = new Map<Table, Set<unknown>>();
  const has = (table: Table, id: unknown): boolean => {
    if (!ids.has(table)) ids.set(table, new Set(store[table].map((record) => record.id)));
    return ids.get(table)!.has(id);
  };
  for (const [from, path, to] of REFERENCES)
    for (const record of store[from])
      for (const id of reach(record, path))
        if (!has(to, id)) yield `${from} ${idOf(record)}: ${path} names ${String(id)}, which is none of the ${to}`;

  for (const [scheme, parts] of components(store))
    for (const part of parts)
      for (const id of profilesOf(part))
        if (!store.seriesSections.some((section) => section.id === id && section.sys_id === scheme.sys_id))
          yield `${idOf(scheme)} ${part.position_code}: profile ${id} isn't loaded with the series`;

  const fills: Readonly<Record<number, Table>> = {
    [FIXED]: 'glassSchemes',
    [GLASS]: 'glassSchemes',
    [SCREEN]: 'screens',
    [MESH]: 'meshes',
  };
  for (const fan of fans(store)) {
    for (const id of fan.fill.option_ids.split(','))
      if (!has(fills[fan.leaf_type]!, id)) yield `sash ${fan.id}: there is no fill ${id} of its kind`;
    for (const { type, option_metal_ids, mpart_id, position_code } of fan.metals) {
      for (const id of option_metal_ids as string[])
        if (!has(type === 2 ? 'packs' : 'hardware', id)) yield `sash ${fan.id}: there is no hardware ${id}`;
      const isBar = (part: Component): boolean => part.mpart_id === mpart_id && part.position_code === position_code;
      if (position_code !== '-1' && !fan.parts.some(isBar))
        yield `sash ${fan.id}: its hardware sits on no bar at ${String(position_code)}`;
    }
  }

  const materials: Readonly<Record<number, Table>> = { 1: 'sections', 2: 'sections', 5: 'hardware', 6: 'packs' };
  for (const { type, materiel_id, formula_materialtype } of store.budgets)
    if (materiel_id && !has(materials[Number(formula_materialtype)]!, materiel_id))
      yield `budget of ${String(type)}: there is no material ${String(materiel_id)}`;
}

/** Addresses name a province, a city in it and a district in that, and spell them out. */
function* places(store: DemoStore): Faults {
  const clerks = new Set<unknown>(store.accounts.map(({ clerk_id }) => clerk_id));
  for (const record of [...store.dealers, ...store.customers]) {
    const name = String(record.store_name ?? record.true_name);
    let regions = store.regions;
    const labels: unknown[] = [];
    for (const key of ['province_id', 'city_id', 'area_id']) {
      const region = regions.find(({ value }) => value === record[key]);
      if (!region) {
        if (record[key]) yield `${name}: there is no region ${String(record[key])}`;
        break;
      }
      labels.push(region.label);
      regions = (region.children ?? []) as readonly DemoRecord[];
    }
    if (labels.join(' ') !== (record.area_info ?? '')) yield `${name}: ${String(record.area_info)} isn't its region`;
    if (record.clerk_id && !clerks.has(record.clerk_id)) yield `${name}: there is no clerk ${String(record.clerk_id)}`;
  }
}

/** The default answer must be one of the choices. */
function* defaults(store: DemoStore): Faults {
  const includes = (list: unknown, id: unknown): boolean =>
    (Array.isArray(list) ? list : String(list).split(',')).includes(id);
  for (const scheme of store.glassSchemes) {
    if (!includes(scheme.option_technics_ids, scheme.default_technics_id))
      yield `glass scheme ${idOf(scheme)}: its technics isn't among the choices`;
    for (const layer of reach(scheme, 'layers') as DemoRecord[])
      if (!includes(layer.option_glass_ids, layer.default_glass_id))
        yield `glass scheme ${idOf(scheme)}: the pane of layer ${String(layer.index)} isn't among the choices`;
  }
  for (const fan of fans(store)) {
    if (!includes(fan.fill.option_ids, fan.fill.default_id)) yield `sash ${fan.id}: its fill isn't among the choices`;
    for (const item of fan.metals)
      if (!includes(item.option_metal_ids, item.default_metal_id))
        yield `sash ${fan.id}: ${String(item.partname)} isn't among the choices`;
  }
}

/** Edge materials are matched in id order, as texts and as numbers, together with the fills "900" to "902". */
function* profiles(store: DemoStore): Faults {
  for (const { id } of store.sections)
    if (!/^[1-8]\d\d$/.test(String(id))) yield `profile ${String(id)}: the id needs three digits and lies below 900`;
  for (const table of ['glasses', 'screens', 'meshes'] as const)
    for (const { id } of store[table])
      if (['900', '901', '902'].includes(String(id))) yield `${table} ${String(id)}: this id stands for any such fill`;
}

/**
 * Users may put every leaf of a series at every frame bar and mullion. Each edge that results needs exactly one record,
 * found by the profiles on it.
 */
function* edges(store: DemoStore): Faults {
  const found = new Set<string>();
  const key = (series: unknown, type: number, track: number, ids: readonly string[]): string =>
    [series, type, track, ...[...ids].sort()].join();
  for (const { id, sys_id, sapwoodtype, mid_arr, json_data } of store.edgeMaterials as readonly EdgeMaterial[]) {
    const own = key(sys_id, sapwoodtype, json_data.tracks_order, mid_arr);
    if (found.has(own)) yield `edge material ${id}: another one has the same profiles`;
    found.add(own);
  }
  const fills: Readonly<Record<number, string>> = { [FIXED]: '900', [GLASS]: '900', [SCREEN]: '901', [MESH]: '902' };
  for (const series of store.series) {
    const bars = [...components(store)]
      .filter(([scheme]) => scheme.sys_id === series.id)
      .flatMap(([, parts]) => parts.filter(({ mpart_id }) => mpart_id === 'KZL' || mpart_id === 'TZL'));
    const mains = [...new Set(bars.flatMap(profilesOf))];
    for (const main of mains)
      if (!found.has(key(series.id, 1, 1, [main]))) yield `profile ${main}: no edge material for it alone`;
    for (const leaf of (store.leaves as readonly Leaf[]).filter(({ sys_id }) => sys_id === series.id))
      for (const fan of leaf.fans)
        for (const edge of new Set(fan.parts.map(({ position_code }) => position_code))) {
          const own = fan.parts.filter(({ position_code }) => position_code === edge);
          const stack = [...own.map(({ default_profile_id }) => default_profile_id), fills[fan.leaf_type]!];
          const inner =
            (edge === 'S_0' && fan.leaf_order > 1) || (edge === 'S_2' && fan.leaf_order < leaf.partitionNum);
          for (const behind of inner ? [[]] : mains.map((main) => [main]))
            if (!found.has(key(series.id, 2, fan.tracks_order, [...behind, ...stack])))
              yield `sash ${fan.id} ${edge}: no edge material for ${[...behind, ...stack].join('+')}`;
        }
  }
}

function* schemes(store: DemoStore): Faults {
  for (const [scheme, parts] of components(store)) {
    const isFree = scheme.shape === 'free';
    for (const part of parts)
      for (const lap of reach(part, 'lap_a').concat(reach(part, 'lap_b')) as DemoRecord[]) {
        // A mullion meets a frame, which finds its place when it is drawn.
        const isThere = parts.some(
          (other) => other.mpart_id === lap.mpart_id && (isFree || other.position_code === lap.position_code),
        );
        if (!isThere && !(lap.mpart_id === 'KZL' && part.mpart_id === 'TZL'))
          yield `${idOf(scheme)} ${part.mpart_id} ${part.position_code}: it meets no ${String(lap.mpart_id)} there`;
      }
    for (const { statement } of parts.flatMap(({ expressions = [] }) => expressions)) {
      const [name] = /[A-Z_]+/.exec(statement) ?? [];
      if (!name || !RULE_NAMES.has(name)) yield `${idOf(scheme)}: the rule ${statement} tests nothing known`;
    }
  }
  for (const { id, shape, num_edges, positions } of store.frames as readonly Frame[])
    if (positions.length !== (shape === 'free' ? 1 : num_edges) || positions.some(({ index }, at) => index !== at))
      yield `frame ${id}: its positions aren't its edges in order`;
  for (const { id, partitionNum, fans: own } of store.leaves as readonly Leaf[]) {
    const places = own.map(({ leaf_order, tracks_order }) => `${leaf_order}/${tracks_order}`);
    if (new Set(places).size < places.length) yield `leaf ${id}: two sashes in one place`;
    for (let split = 1; split <= partitionNum; split++)
      if (!own.some(({ leaf_order }) => leaf_order === split)) yield `leaf ${id}: nothing at place ${split}`;
  }
}

/** Without these the editor can't fill, divide or open a new frame. */
function* products(store: DemoStore): Faults {
  for (const { id } of store.products) {
    const own = <T extends DemoRecord>(list: readonly DemoRecord[]): readonly T[] =>
      (list as readonly T[]).filter(({ pro_id }) => pro_id === id);
    const frames = own<Frame>(store.frames);
    const lights = own<Leaf>(store.leaves).filter(({ leafall_type }) => leafall_type === '0');
    const needs: Readonly<Record<string, boolean>> = {
      竖梃: own<Mullion>(store.mullions).some(({ stick_name }) => stick_name === '竖梃'),
      横梃: own<Mullion>(store.mullions).some(({ stick_name }) => stick_name === '横梃'),
      'a square frame': frames.some(({ shape }) => shape === 'square'),
      'a fixed light': lights.some(({ shape }) => shape === 'square'),
      'a fixed light of any shape':
        frames.every(({ shape }) => shape === 'square') || lights.some(({ shape }) => shape === 'free'),
      'an opening leaf': own<Leaf>(store.leaves).some(({ leafall_type }) => leafall_type === '1'),
    };
    for (const [need, isMet] of Object.entries(needs)) if (!isMet) yield `product ${String(id)}: it lacks ${need}`;
  }
}

function* glass(store: DemoStore): Faults {
  for (const scheme of store.glassSchemes) {
    const layers = scheme.layers as readonly { readonly index: number }[];
    const gaps = scheme.hollowThickness ? String(scheme.hollowThickness).split(',').length : 0;
    if (
      scheme.num_layers !== layers.length ||
      gaps !== layers.length - 1 ||
      layers.some(({ index }, i) => index !== i + 1)
    )
      yield `glass scheme ${idOf(scheme)}: its layers and gaps don't add up`;
  }
  for (const fan of fans(store).filter(({ leaf_type }) => leaf_type === FIXED || leaf_type === GLASS))
    for (const id of fan.fill.option_ids.split(',')) {
      const thickness = Number(store.glassSchemes.find((scheme) => scheme.id === id)?.thickness);
      if (!(thickness >= fan.glass_min! && thickness <= fan.glass_max!))
        yield `sash ${fan.id}: glass ${id} doesn't fit`;
    }
}

/** Two colours need a choice for each face, and bars that have two faces. */
function* colours(store: DemoStore): Faults {
  for (const series of store.series) {
    for (const type of ['1', '2']) {
      const own = store.seriesColours.filter((colour) => colour.sys_id === series.id && colour.type === type);
      const isNeeded = type === '1' || series.multi_color === 1;
      if (isNeeded && own.filter(({ is_default }) => is_default === '2').length !== 1)
        yield `series ${String(series.id)}: it needs one default colour for the ${type === '1' ? 'indoor' : 'outdoor'} face`;
    }
    if (series.multi_color !== 1) continue;
    const combined = new Set((store.sections as readonly Section[]).filter(({ mids }) => mids).map(({ id }) => id));
    const parts = [...components(store)].filter(([scheme]) => scheme.sys_id === series.id).flatMap(([, list]) => list);
    for (const number of ['KZL', 'TZL'])
      for (const id of new Set(parts.filter(({ mpart_id }) => mpart_id === number).flatMap(profilesOf)))
        if (!combined.has(id)) yield `profile ${id}: it has one face in a series of two colours`;
    if (!parts.some((part) => part.mpart_id === 'SZL' && combined.has(part.default_profile_id)))
      yield `series ${String(series.id)}: no sash shows two colours`;
  }
}

function* options(store: DemoStore): Faults {
  const numbers = new Set(store.sections.map(({ codenum }) => codenum));
  for (const owner of ['sys_id', 'turn_id']) {
    const earlier = new Map<unknown, string[]>();
    for (const option of [...store.orderOptions, ...store.cornerOptions]) {
      if (!option[owner]) continue;
      const name = `order option ${idOf(option)} ${String(option.name)}`;
      const choices = option.param_list ? String(option.param_list).split(',') : [];
      if (option.param_def && !choices.includes(String(option.param_def))) yield `${name}: its default is no choice`;
      if (option.isOptionRequired === 2 && !option.param_def && choices.length === 0)
        yield `${name}: an answer is required and none is offered`;
      for (const property of ['propertyA', 'propertyB', 'propertyC', 'propertyD', 'propertyE', 'propertyF'])
        if (option[property] && String(option[property]).split(',').length !== choices.length)
          yield `${name}: ${property} doesn't hold one value for each choice`;
      if (CASING_OPTIONS.includes(String(option.param_code)))
        for (const choice of choices) if (!numbers.has(choice)) yield `${name}: there is no profile ${choice}`;
      const before = earlier.get(option[owner]) ?? [];
      const fault = option.formula && formulaFault(String(option.formula), owner === 'sys_id' ? 'K' : 'ZJL', before);
      if (fault) yield `${name}: ${fault}`;
      earlier.set(option[owner], [...before, String(option.param_code)]);
    }
  }
}

function* formulas(store: DemoStore): Faults {
  const KEYS = {
    priceItems: ['price', 'area'],
    limits: ['formula'],
    budgets: ['material_formula', 'length_formula', 'number_formula', 'glassW_formula', 'glassH_formula'],
  } as const;
  for (const [table, keys] of Object.entries(KEYS) as [keyof typeof KEYS, readonly string[]][])
    for (const record of store[table]) {
      const answers = record.sys_id
        ? store.orderOptions.filter(({ sys_id }) => sys_id === record.sys_id)
        : store.cornerOptions;
      for (const key of keys) {
        const formula = record[key];
        if (formula === undefined) continue;
        const names = answers.map(({ param_code }) => String(param_code));
        const fault = formulaFault(String(formula), record.type as PartKind, names);
        if (fault) yield `${table} of ${String(record.type)}, ${String(formula)}: ${fault}`;
      }
    }
  for (const { formula, name } of [...store.packRules, ...store.cornerPackRules]) {
    const fault = formulaFault(String(formula), 'K', []);
    if (fault) yield `packing rule ${String(name)}: ${fault}`;
  }
}

/** Every scheme with its bars; a leaf's sashes count as owners of their own. */
function* components(store: DemoStore): Iterable<readonly [DemoRecord, readonly Component[]]> {
  for (const frame of store.frames as readonly Frame[]) yield [frame, frame.positions.flatMap(({ parts }) => parts)];
  for (const mullion of store.mullions as readonly Mullion[]) yield [mullion, mullion.parts];
  for (const transfer of store.transfers as readonly Transfer[])
    yield [transfer, transfer.positions.flatMap(({ parts }) => parts)];
  for (const corner of store.corners as readonly Corner[]) yield [corner, corner.parts];
  for (const leaf of store.leaves as readonly Leaf[])
    for (const fan of leaf.fans) yield [{ id: fan.id, sys_id: leaf.sys_id, shape: leaf.shape }, fan.parts];
}

function fans(store: DemoStore): readonly Fan[] {
  return (store.leaves as readonly Leaf[]).flatMap((leaf) => leaf.fans);
}
