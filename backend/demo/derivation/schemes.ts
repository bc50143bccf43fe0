import { PRODUCTS, SERIES } from '../definitions/catalog';
import {
  FIXED,
  GLASS,
  MESH,
  SCHEMES,
  SCREEN,
  type FrameDefinition,
  type LeafDefinition,
  type MullionDefinition,
  type SashDefinition,
  type SeriesSchemes,
} from '../definitions/schemes';
import type { DemoRecord } from '../DemoStore';
import { cornerPicture, framePicture, leafPicture, mullionPicture, transferPicture } from '../painter/catalogPictures';
import type { DemoFiles } from './DemoFiles';

/** One bar of a frame, mullion, sash, transfer frame or corner post, as the schemes carry it. */
export interface Component extends DemoRecord {
  readonly mpart_id: string;
  readonly position_code: string;
  readonly default_profile_id: string;
  readonly expressions?: readonly { readonly statement: string }[];
}

export interface Frame extends DemoRecord {
  readonly id: string;
  readonly pro_id: string;
  readonly sys_id: string;
  readonly shape: string;
  readonly num_edges: number;
  readonly positions: readonly {
    readonly index: number;
    readonly type: number;
    readonly enable_spe: number;
    readonly parts: readonly Component[];
  }[];
}

export interface Mullion extends DemoRecord {
  readonly id: string;
  readonly pro_id: string;
  readonly sys_id: string;
  readonly stick_name: string;
  readonly parts: readonly Component[];
}

export interface Fan extends DemoRecord {
  readonly id: string;
  readonly leaf_type: number;
  readonly leaf_order: number;
  readonly tracks_order: number;
  readonly plane_opening_code: number;
  readonly glass_min?: number;
  readonly glass_max?: number;
  readonly parts: readonly Component[];
  readonly metals: readonly DemoRecord[];
  readonly fill: { readonly default_id: string; readonly option_ids: string };
}

export interface Leaf extends DemoRecord {
  readonly id: string;
  readonly pro_id: string;
  readonly sys_id: string;
  readonly shape: string;
  readonly leafall_type: string;
  readonly partitionNum: number;
  readonly conver_arr: readonly { readonly conver_id: string; readonly track: number }[];
  readonly fans: readonly Fan[];
}

export interface Transfer extends DemoRecord {
  readonly id: string;
  readonly sys_id: string;
  readonly positions: readonly { readonly parts: readonly Component[] }[];
}

export interface Corner extends DemoRecord {
  readonly id: string;
  readonly sys_id: string;
  readonly parts: readonly Component[];
}

export interface SashMullion extends DemoRecord {
  readonly id: string;
  readonly sys_id: string;
  readonly parts: readonly Component[];
}

export interface Schemes {
  readonly sashMullions: readonly SashMullion[];
  readonly frames: readonly Frame[];
  readonly mullions: readonly Mullion[];
  readonly leaves: readonly Leaf[];
  readonly transfers: readonly Transfer[];
  readonly corners: readonly Corner[];
}

/** A constant of the data: plans drawn from a scheme of a later time would count as outdated. */
export const EDIT_TIME = 1700000000;

type Product = (typeof PRODUCTS)[number];

/**
 * The schemes of every product. Ids are the product's id, a digit for the kind and the scheme's number; everything
 * inside a scheme continues its id.
 */
export function deriveSchemes(files: DemoFiles): Schemes {
  const of = <D, R>(list: (schemes: SeriesSchemes) => readonly D[], make: (product: Product, item: D) => R): R[] =>
    PRODUCTS.flatMap((product) => list(SCHEMES[product.sys_id]!).map((item) => make(product, item)));

  const series = SERIES.map(({ id }) => ({ id, schemes: SCHEMES[id]! }));
  return {
    frames: of(
      ({ frames }) => frames,
      (product, frame) => deriveFrame(product, frame, files),
    ),
    mullions: of(
      ({ mullions }) => mullions,
      (product, mullion) => deriveMullion(product, mullion, files),
    ),
    leaves: of(
      ({ leaves }) => leaves,
      (product, leaf) => ({ product, leaf }),
    )
      .filter(({ product, leaf }) => !product.without?.includes(leaf.no))
      .map(({ product, leaf }) => deriveLeaf(product, leaf, files)),
    transfers: series.flatMap(({ id, schemes }) =>
      schemes.transfers.map(({ no, name, profile }) => ({
        id: `${id}4${no}`,
        sys_id: id,
        transfer_name: name,
        transfer_img: files.picture(`transfer/${plate('Z', no)}`, transferPicture),
        ispublish: 1,
        num_edges: 4,
        edit_time: EDIT_TIME,
        positions: EDGES.map((edge) => ({
          index: edge,
          parts: numbered(`${id}4${no}${edge}`, [
            bar('ZHK', '转换框料', profile, 'S', edge, joints('ZHK', 'S', edge, '45A', 'XQS')),
          ]),
        })),
      })),
    ),
    sashMullions: series.flatMap(({ id, schemes }) =>
      schemes.sashBars.map(({ bead, name, no, profile, shape }) => ({
        id: `${id}5${no}`,
        sys_id: id,
        mullion_name: name,
        mullion_code: `ST${no}`,
        mullion_img: files.picture(`mullion/${plate('ST', no)}`, () => mullionPicture({ no, name, shape })),
        shape,
        // 2 would cut the sash's own bars, too.
        is_horizontal: 1,
        price: 0,
        ispublish: 1,
        parts: numbered(`${id}5${no}`, [
          bar('TZL', '扇梃主料', profile, 'T', 0, butting('SZL', 'XCR')),
          bar('YX', '压线', bead, 'T', 0, butting('YX', 'XZZ')),
        ]),
      })),
    ),
    corners: series.flatMap(({ id, schemes }) =>
      schemes.corners.map((corner) => ({
        id: corner.id,
        systurn_id: corner.seriesId,
        sys_id: id,
        turn_name: corner.name,
        turn_code: `J${corner.id}`,
        tframe_code: plate('J', corner.id),
        turn_img: files.picture(`corner/${corner.id}`, () => cornerPicture(corner)),
        turn_angle: corner.angle,
        turn_type: corner.adjustable ? 2 : 1,
        turn_w: corner.faces[0],
        turns_w: corner.faces[1],
        shape: 'corner_v',
        price: corner.price,
        multi_color: 2,
        is_use: 2,
        turn_sn: Number(corner.id),
        packLabel: 1,
        parts: numbered(corner.seriesId, [bar('ZJL', '转角料', corner.profile, 'K', 0)]),
      })),
    ),
  };
}

const EDGES = [0, 1, 2, 3];

/**
 * Designs of one number stand for each other in all products, also those of other series: a window can be changed into
 * any that has them. Their plates are named after the first series.
 */
function plate(kind: string, no: string): string {
  return SERIES[0].sys_code + kind + no;
}

function numbered(owner: string, parts: readonly Component[]): Component[] {
  return parts.map((part, index) => ({ id: owner + String(index + 1).padStart(2, '0'), ...part }));
}

/** `letter`: K frame, S sash and transfer frame, T mullion. */
function bar(
  number: string,
  name: string,
  profile: string,
  letter: string,
  edge: number,
  more: object = {},
): Component {
  return {
    mpart_id: number,
    mpart_name: name,
    position_code: `${letter}_${edge}`,
    default_profile_id: profile,
    enable_expression: 0,
    is_join: 1,
    wiringoffset: '0',
    wash_loss: 1,
    ...more,
  };
}

/** A bar meets the bars with the component number `number` on the edges before and after its own. */
function joints(number: string, letter: string, edge: number, type: '45A' | '90A', line: string, edges = 4): object {
  const neighbour = (step: number): object => ({
    mpart_id: number,
    position_code: `${letter}_${(edge + step + edges) % edges}`,
    type,
    line,
  });
  return { lap_a: neighbour(-1), lap_b: neighbour(1) };
}

/** Both ends are cut square at a line of the bars that they meet; the command that adds the bar finds these. */
function butting(number: string, line: string): object {
  const end = { mpart_id: number, type: '90A', line };
  return { lap_a: end, lap_b: end };
}

function deriveFrame(product: Product, frame: FrameDefinition, files: DemoFiles): Frame {
  const { frameBar } = SCHEMES[product.sys_id]!;
  const id = `${product.id}1${frame.no}`;
  const code = plate('K', frame.no);
  // The editor repeats the one bar of a free frame for every edge that the user draws, straight or curved.
  const free = frame.shape === 'free';
  const edges = free ? [0] : Array.from({ length: frame.edges }, (_, edge) => edge);
  let count = 0;
  return {
    id,
    pro_id: product.id,
    sys_id: product.sys_id,
    frame_name: frame.name,
    frame_code: `K${frame.no}`,
    frame_img: files.picture(`frame/${code}`, () => framePicture(frame)),
    tframe_code: code,
    shape: frame.shape,
    num_edges: frame.edges,
    price: frame.price,
    ispublish: 1,
    edit_time: EDIT_TIME,
    positions: edges.map((edge) => ({
      index: edge,
      type: frame.arcs?.includes(edge) ? 1 : 0,
      enable_spe: free || frame.arcs?.includes(edge) ? 1 : 0,
      parts: [
        bar('KZL', '框主料', frameBar, 'K', edge, joints('KZL', 'K', edge, '45A', 'XQS', frame.edges)),
        ...(frame.accessories ?? [])
          .filter((accessory) => accessory.edge === edge)
          .map(({ number, name, profile }) =>
            bar(number, name, profile, 'K', edge, joints('KZL', 'K', edge, '90A', 'XQS', frame.edges)),
          ),
      ].map((part) => ({ id: id + String(++count).padStart(2, '0'), ...part })),
    })),
    metals: [],
  };
}

function deriveMullion(product: Product, mullion: MullionDefinition, files: DemoFiles): Mullion {
  const { mullionBar, mullionRule } = SCHEMES[product.sys_id]!;
  const id = `${product.id}2${mullion.no}`;
  const code = plate('T', mullion.no);
  return {
    id,
    pro_id: product.id,
    sys_id: product.sys_id,
    stick_name: mullion.name,
    stick_img: files.picture(`mullion/${code}`, () => mullionPicture(mullion)),
    tframe_code: code,
    tstick_id: code,
    shape: mullion.shape,
    ispublish: 1,
    edit_time: EDIT_TIME,
    parts: numbered(id, [
      bar('TZL', '梃主料', mullionBar, 'T', 0, {
        // Where the pieces of a frame bar end that the mullion cuts in two: in its rebate, as it does in theirs.
        left_wiring: 'XCR',
        right_wiring: 'XCR',
        ...butting('KZL', 'XCR'),
        ...(mullionRule && {
          enable_expression: 1,
          expressions: [{ type: 1, priority: 1, statement: mullionRule }],
        }),
      }),
    ]),
  };
}

function deriveLeaf(product: Product, leaf: LeafDefinition, files: DemoFiles): Leaf {
  const id = `${product.id}3${leaf.no}`;
  const code = plate('S', leaf.no);
  const count = (...types: number[]): number => leaf.sashes.filter(({ type }) => types.includes(type)).length;
  const transfer = leaf.transfer && `${product.sys_id}4${leaf.transfer}`;
  const actives = leaf.sashes.filter(({ mode }) => mode !== 0).length;
  return {
    id,
    pro_id: product.id,
    sys_id: product.sys_id,
    leafall_name: leaf.name,
    leafall_code: `S${leaf.no}`,
    leafall_img: files.picture(`leaf/${code}`, () => leafPicture(leaf)),
    tleafall_id: code,
    leafall_type: actives > 0 ? '1' : '0',
    shape: leaf.free ? 'free' : 'square',
    num_edges: 4,
    partitionNum: Math.max(...leaf.sashes.map(({ split }) => split)),
    tracksNum: Math.max(...leaf.sashes.map(({ track }) => track)),
    glassNum: count(FIXED, GLASS),
    gauzeNum: count(SCREEN),
    fangdaoNum: count(MESH),
    num_brights: leaf.sashes.length - actives,
    num_actives: actives,
    price: leaf.price,
    // The scheme and its template each read their own spelling.
    has_conver: transfer ? 1 : 0,
    have_conver: transfer ? 1 : 0,
    ...(transfer && { conver_id: transfer }),
    conver_arr: transfer ? [{ conver_id: transfer, track: 1 }] : [],
    ispublish: 1,
    edit_time: EDIT_TIME,
    fans: leaf.sashes.map((sash) => deriveSash(id, product.sys_id, leaf, sash)),
  };
}

function deriveSash(leafId: string, seriesId: string, leaf: LeafDefinition, sash: SashDefinition): Fan {
  const id = `${leafId}${sash.split}${sash.track}`;
  const place = { leaf_order: sash.split, tracks_order: sash.track, move_follow: sash.mode === 0 ? 0 : 1 };
  const { mitredSashes } = SCHEMES[seriesId]!;
  // Square cuts: the upright bars run through, the others end at them.
  const square = (number: string, edge: number): object =>
    joints(number, 'S', edge, '90A', edge % 2 === 0 ? 'XQS' : 'XZZ');
  const sashBar = (edge: number, profile: string): Component =>
    bar('SZL', '扇主料', profile, 'S', edge, {
      ...place,
      ...(mitredSashes ? joints('SZL', 'S', edge, '45A', 'XQS') : square('SZL', edge)),
    });
  const bead = (edge: number, profile: string): Component =>
    bar('YX', '压线', profile, 'S', edge, {
      ...place,
      ...(leaf.free ? joints('YX', 'S', edge, '45A', 'XQS') : square('YX', edge)),
    });
  // The editor repeats the one bead of a free leaf for every edge.
  const edges = leaf.free ? [0] : EDGES;
  return {
    id,
    leaf_id: id,
    leaf_name: sash.name,
    leaf_type: sash.type,
    leaf_order: sash.split,
    tracks_order: sash.track,
    // Drawing, plan view and 3D model each read their own.
    plane_opening_code: sash.mode,
    opening_code: sash.mode,
    planform_code: sash.mode,
    ...(sash.glass && { glass_min: sash.glass[0], glass_max: sash.glass[1] }),
    within_l: '0',
    within_h: '0',
    price: 0,
    edit_time: EDIT_TIME,
    parts: numbered(id, [
      ...(sash.bars ?? []).map((profile, edge) => sashBar(edge, profile)),
      ...(sash.bead ? edges.map((edge) => bead(edge, sash.bead!)) : []),
    ]),
    // Without an edge an item is counted, not drawn: on an upright bar it would take the handle's height.
    metals: (sash.hardware ?? []).map(({ name, options, edge }, index) => ({
      id: `${id}9${index + 1}`,
      mpart_id: 'SZL',
      partname: name,
      position_code: edge === undefined ? '-1' : `S_${edge}`,
      type: edge === undefined ? 2 : 1,
      orient: edge === undefined ? -1 : 0,
      // Drawn for upright bars.
      ...(edge !== undefined && edge % 2 === 1 && { rotation: 90 }),
      num_options: options.length,
      default_metal_id: options[0]!,
      option_metal_ids: options,
    })),
    fill: { default_id: sash.fills[0]!, option_ids: sash.fills.join(',') },
  };
}
