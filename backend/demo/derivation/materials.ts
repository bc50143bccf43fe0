/*
 * Derives the material records of the demo: glass, screens, meshes, finishes, colours and
 * hardware, each with a picture that is drawn only when a client asks for it. The three functions
 * share no state; each registers its files in the store it is given and puts the returned paths
 * into its records. Records refer to each other by id, so glass schemes point at finishes, series
 * colours at colours and packs at hardware items.
 */
import {
  COLOURS,
  GLASSES,
  GLASS_SCHEMES,
  HARDWARE,
  MESHES,
  PACKS,
  SCREENS,
  SERIES_COLOURS,
  TECHNICS,
} from '../definitions/materials';
import { MATERIAL_TYPES } from '../definitions/profiles';
import type { DemoRecord } from '../DemoStore';
import { woodGrain } from '../models/woodGrain';
import { packedHandle } from '../painter/handleModel';
import { hardwarePicture } from '../painter/hardwarePictures';
import { glassTile, meshTile, paintTile, screenTile, technicsTile } from '../painter/textures';
import type { DemoFiles } from './DemoFiles';
import { EDIT_TIME } from './schemes';

/** Panes, screens, meshes and finishes with their textures, and the make-ups of insulating glass. */
export function deriveFills(files: DemoFiles) {
  // Every glass scheme offers all finishes and starts with the first, so their order in the
  // definitions decides the default.
  const technics = TECHNICS.map(({ id }) => id);
  // Tiles follow from the record: only Low-E glass passes a tint, and a screen's number grows with
  // its place in the list, 4 for the first and 6 for the second. Reordering the screens thus
  // changes their pictures. In a scheme, the first glass listed for a layer is its default, so no
  // layer may be empty.
  return {
    glasses: GLASSES.map((glass) => ({
      ...glass,
      materieltype: 91,
      lucency: 0.95,
      reflect: 0.06,
      color_depth: 1,
      boli_img: files.picture(`glass/${glass.id}`, () =>
        glassTile(glass.basic_boli_typename === 'Low-E' ? '#a9cdbf' : undefined),
      ),
    })),
    screens: SCREENS.map((screen, i) => ({
      ...screen,
      materieltype: 92,
      boli_img: files.picture(`screen/${screen.id}`, () => screenTile(4 + 2 * i)),
    })),
    meshes: MESHES.map((mesh) => ({
      ...mesh,
      guard_img: files.picture(`mesh/${mesh.id}`, () => meshTile(mesh.thickness >= 50)),
    })),
    technics: TECHNICS.map((finish) => ({
      ...finish,
      materieltype: 99,
      reflect: 0,
      lucency: 1,
      technics_img: files.picture(`technics/${finish.id}`, () => technicsTile(finish.codenum !== '000')),
    })),
    glassSchemes: GLASS_SCHEMES.map(({ id, name, code, thickness, price, hollow, layers }) => ({
      id,
      glass_name: name,
      glass_code: code,
      num_layers: layers.length,
      thickness,
      price,
      ...(hollow && { hollowThickness: hollow }),
      layers: layers.map((options, i) => ({
        index: i + 1,
        default_glass_id: options[0]!,
        option_glass_ids: options,
      })),
      default_technics_id: technics[0]!,
      option_technics_ids: technics,
    })),
  };
}

export function deriveColours(files: DemoFiles): { colours: DemoRecord[]; seriesColours: DemoRecord[] } {
  // A look with two shades is drawn as wood grain, one with a single shade as plain paint.
  const colours = COLOURS.map(({ id, code, name, type, price, look: [light, dark] }) => ({
    id,
    colorname: name,
    colorcode: code,
    color_type: type,
    sys_price: price,
    price,
    color_img: files.picture(`colour/${id}`, () => (dark ? woodGrain(light, dark, 4) : paintTile(light))),
  }));
  // A series has one list of colour ids for each face. For [[a, b], [c]], a and b get type '1' and
  // c gets type '2'; a and c come first in their lists, so they get is_default '2' and b gets '1'.
  return {
    colours,
    seriesColours: Object.entries(SERIES_COLOURS).flatMap(([seriesId, faces]) =>
      faces.flatMap((ids, face) =>
        ids.map((colourId, i) => {
          // The id is taken out so that it appears only as color_id. A series that names an
          // undefined colour throws here.
          const { id, ...colour } = colours.find((known) => known.id === colourId)!;
          return {
            color_id: id,
            sys_id: seriesId,
            ...colour,
            type: face === 0 ? '1' : '2',
            is_default: i === 0 ? '2' : '1',
          };
        }),
      ),
    ),
  };
}

export function deriveHardware(files: DemoFiles) {
  // Items with a model refer to it by model_z_id, and hardwareModels holds the record with that
  // id. Items without one get neither the key nor a model record, because flatMap drops the empty
  // array.
  return {
    hardware: HARDWARE.map(({ type, color, model, ...item }) => ({
      ...item,
      toptype: 5,
      materieltype: type,
      materieltypeName: MATERIAL_TYPES[type],
      unitname: '个',
      ...(color && { color }),
      // In mm, and the reference point as a share of length and height.
      model_l: '30',
      model_w: '40',
      model_h: '150',
      offset_x: '0.5',
      offset_y: '0.5',
      ...(model && { model_z_id: model }),
      is_boli_hold: 1,
      materiel_img: files.picture(`hardware/${item.id}`, () => hardwarePicture(item.id)),
    })),
    packs: PACKS.map(({ items, ...pack }) => {
      // Object.entries puts whole-number keys in ascending order, whatever order they were written
      // in: { '20': 1, '3': 2 } yields 3 first. The first entry becomes accessories_id below, so a
      // pack needs at least one item.
      const members = Object.entries(items).map(([id, num]) => ({ id, num }));
      return {
        ...pack,
        toptype: 6,
        unitname: '套',
        accessories_id: members[0]!.id,
        metal_ids: members,
        edit_time: EDIT_TIME,
      };
    }),
    hardwareModels: HARDWARE.flatMap(({ codenum, model }) =>
      model
        ? {
            id: model,
            m_code: codenum,
            m_path: `metal/${model}`,
            files: { glb: files.add(`model/${model}.zip`, 'application/zip', packedHandle) },
            acreageinfo: '',
          }
        : [],
    ),
  };
}
