import { Texture } from 'pixi.js';
import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { ProfileFillData } from '@edit/catalog/materials/ProfileFillData';
import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { Command } from '@edit/framework/commands/Command';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { FillLoadBitmapCommand } from '@edit/server/materials/FillLoadBitmapCommand';
import { MaterialLoadBitmapCommand } from '@edit/server/materials/MaterialLoadBitmapCommand';
import { MetalLoadBitmapCommand } from '@edit/server/materials/MetalLoadBitmapCommand';
import { runLoads } from '@edit/server/runLoads';

// Pictures are fetched when something is drawn with them for the first time, whatever has brought it there: an opened
// plan, an edit or an undo. The parts are drawn again as soon as they have come.

/** None for now when it is on its way. */
type Picture = Texture | null | undefined;

/** After this time a picture that couldn't be loaded is asked for again, in ms. */
const PATIENCE = 30_000;
const COMING = Infinity;
/** When each record's picture has last been tried. */
const tried = new WeakMap<object, number>();

function pictureOf(record: object, picture: unknown, address: string, load: () => Command): Picture {
  if (picture instanceof Texture && !picture.destroyed) return picture;
  const last = tried.get(record) ?? -Infinity;
  if (address && performance.now() - last > PATIENCE) void fetchPicture(record, load());
  else if (last !== COMING) return null;
  return undefined;
}

async function fetchPicture(record: object, load: Command): Promise<void> {
  tried.set(record, COMING);
  await runLoads([load]);
  tried.set(record, performance.now());
  ReferLogics.instance.sketch.updateParts();
}

/** Of glass, its processing, a screen or a mesh. */
export const fillPicture = (fill: ProfileFillData | TechnicsData | null | undefined): Picture =>
  fill ? pictureOf(fill, fill.diffuseData, fill.source, () => new FillLoadBitmapCommand(fill)) : null;

export const colourPicture = (colour: MaterialData | null | undefined): Picture =>
  colour ? pictureOf(colour, colour.diffuseData, colour.diffuse, () => new MaterialLoadBitmapCommand(colour)) : null;

export const metalPicture = (metal: ProfileMetalData | null | undefined): Picture =>
  metal ? pictureOf(metal, metal.bitmapData, metal.image, () => new MetalLoadBitmapCommand(metal)) : null;
