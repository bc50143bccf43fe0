import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Failures } from '@edit/framework/messages/Failures';
import { assign } from '@edit/framework/records/assign';
import type { JsonMap } from '@edit/framework/records/VO';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { D3MatData, NamedCanvas } from '@edit/model3d/D3MatData';
import type { buildModel } from '@edit/model3d/export/buildModel';
import type { GlbModel } from '@edit/model3d/export/GlbModel';
import type { ExportOptions } from '@edit/model3d/export/ModelExporter';
import { createVRScene, type SceneUnit } from '@edit/model3d/export/RenderScene';
import { Slices } from '@edit/model3d/export/Slices';
import { D3Util } from '@edit/model3d/geometry/D3Util';
import { facingOf } from '@edit/model3d/geometry/facingOf';
import type { DesignModel } from '@edit/model3d/geometry/ModelPart';
import type { OpeningDescription } from '@edit/model3d/geometry/OpeningUtil';
import type { D3Container } from '@edit/model3d/scene/D3Container';
import { firm } from '@phone/settings/firm';
import { D3MatBaseLogic } from './D3MatBaseLogic';

/** Corners of triangles from which a model slows the pages that show it. */
const LARGE = 90_000;
const HUGE = 180_000;
const LEVEL = 9;
/** Bytes that become text at a time: three of them are four characters. */
const PIECE = 3 * 2 ** 16;

const ALERT = {
  refused: '顶点数量太大，该部件模型不创建！',
  large: `模型创建成功，该模型面数较大，会影响设计性能，建议使用${firm.name}设计系列进行设计！`,
  huge: '模型创建成功，该模型面数超过6万面，会严重影响设计时页面的性能，',
  failed: '模型发布失败！',
} as const;

type OutlinedModel = DesignModel & { readonly outline?: readonly (readonly PointLike[])[] };

/** Takes the files of a model one by one. */
export interface UploadTarget {
  addFile(key: string, name: string, data: string | Uint8Array): void;
}

/** Packs the 3D model for publishing. */
export class D3ExportLogic extends DWLogic {
  /** Every surface that was made since the present preview was built. */
  readonly collectMaterial: D3MatData[] = [];

  /**
   * Packs the model with its pictures, its outline and the movements of its sashes.
   * @param thumb data URL of the plan's picture
   * @param record takes the package as `zip`, and its digest as `md5`
   * @param light whether surfaces react to light
   * @param accessLen also accessory profiles
   * @returns false when there is nothing to publish; the user has been told
   */
  async export4CVN(
    model: OutlinedModel,
    thumb: string | null,
    record: JsonMap,
    light = true,
    accessLen = true,
    sillOffsetY = 0,
    sectionOffsetY = 0,
    registX = 0,
    registY = 0,
    registZ = 0,
  ): Promise<boolean> {
    try {
      const place = [registX, registY, registZ] as const;
      const options = { accessLen, sillOffsetY, sectionOffsetY };
      const { glb, movements } = await this.build(model, light, options, place);
      for (const name of glb.refused) CVPrompt.show(name + ALERT.refused);
      if (!glb.numIndex) {
        CVAlert.show('提示', ALERT.failed);
        return false;
      }
      if (glb.numIndex > LARGE) CVAlert.show('提示', glb.numIndex > HUGE ? ALERT.huge : ALERT.large);
      this.logics.d3Preview.resetState();
      assign(record, await encodeText(await this.pack(model, thumb, glb, movements)));
      return true;
    } catch (error) {
      Failures.report(error, ALERT.failed);
      return false;
    }
  }

  private async pack(
    model: OutlinedModel,
    thumb: string | null,
    glb: GlbModel,
    movements: OpeningDescription,
  ): Promise<Uint8Array> {
    const picture = thumb ? D3Util.dataURL2Blob(thumb) : null;
    const text = new TextEncoder();
    const [packed, pictures] = await Promise.all([
      zip({ 'obj.glb': glb.write(facingOf(model)) }),
      this.encodePictures(glb, this.collectMaterial),
    ]);
    return zip({
      ...(picture && { thumb: new Uint8Array(await picture.arrayBuffer()) }),
      ...(model.outline?.length && { svg: text.encode(this.createContour(model.outline)) }),
      ...(movements.leafs.length && { animation: text.encode(JSON.stringify(movements)) }),
      glb: packed,
      ...pictures,
    });
  }

  /**
   * Hands the model over piece by piece, for stores that keep it themselves.
   * @returns false when there is nothing to hand over
   */
  async export4ERP(
    model: DesignModel,
    target: UploadTarget,
    accessLen = true,
    registX = 0,
    registY = 0,
    registZ = 0,
  ): Promise<boolean> {
    const offsets = { sillOffsetY: 0, sectionOffsetY: 0 };
    const { glb, movements } = await this.build(model, true, { accessLen, ...offsets }, [registX, registY, registZ]);
    if (!glb.numIndex) return false;
    target.addFile('glb', 'obj.glb', glb.write(facingOf(model)));
    if (movements.leafs.length) target.addFile('animation', 'animation', JSON.stringify(movements));
    // The grain that all surfaces share comes last.
    const [grain, ...pictures] = Object.entries(await this.encodePictures(glb));
    [...pictures, grain!].forEach(([name, bytes], i) => target.addFile(`fad${i}`, name, bytes));
    return true;
  }

  /** Loads the code that builds files of models only when it is needed. */
  load(): Promise<{ buildModel: typeof buildModel }> {
    return import('@edit/model3d/export/buildModel');
  }

  private async build(
    model: DesignModel,
    light: boolean,
    options: Omit<ExportOptions, 'sectionQuality'>,
    place: readonly [x: number, y: number, z: number],
  ): ReturnType<typeof buildModel> {
    const { publishLow, yun } = this.config;
    const { buildModel } = await this.load();
    return buildModel(model, place, {
      ...options,
      grain: D3MatBaseLogic.kit!.normalImage.websrc!,
      isWindow: yun.isWindow,
      light,
      sectionQuality: publishLow ? 'low' : 'high',
    });
  }

  /**
   * Hands over a scene for renderers, which names surfaces and hardware.
   * @param model a written one
   * @param units meshes that the scene is to hold itself
   */
  createVRScene(
    target: UploadTarget,
    { materials, metals }: Pick<GlbModel, 'materials' | 'metals'>,
    units: readonly SceneUnit[] = [],
  ): void {
    target.addFile('vrscene', 'vrscene', createVRScene(units, materials, [...metals.values()]));
  }

  /**
   * The movements with the nodes of the preview that move, for players of that model. A published one has its own.
   * @param animation names parts; it stays as it is
   */
  changeUid(animation: OpeningDescription): string {
    const copy = structuredClone(animation);
    for (const fan of copy.leafs.flatMap(({ fans }) => fans))
      fan.content = this.replaceContent(fan.content) || fan.content;
    return JSON.stringify(copy);
  }

  /** The renderer's id of the last node that shows a part; such nodes are named by theirs. Empty when there is none. */
  replaceContent(content: string): string {
    let found = '';
    this.views.desinger3D?.getModel()?.traverse((node) => {
      if ((node as Partial<D3Container>).uid === content) found = node.name = node.uuid;
    });
    return found;
  }

  /** The outlines as a drawing whose corner is at 0. */
  createContour(outlines: readonly (readonly PointLike[])[]): string {
    const points = outlines.flat();
    const left = points.reduce((least, { x }) => Math.min(least, x), Infinity);
    const top = points.reduce((least, { y }) => Math.min(least, y), Infinity);
    const lines = outlines.map(
      (outline) => `<polyline points="${outline.map(({ x, y }) => `${x - left},${y - top}`).join(' ')}"/>`,
    );
    return `<svg><g>${lines.join('')}</g></svg>`;
  }

  /** Each once, under its file name: the shared grain first. @param more surfaces that needn't be on the model */
  private async encodePictures(
    { materials, pictures: held }: GlbModel,
    more: readonly D3MatData[] = [],
  ): Promise<Record<string, Uint8Array>> {
    const kit = D3MatBaseLogic.kit!;
    const pictures: Record<string, Uint8Array> = { [kit.normalImage.websrc!]: await encode(kit.normalImage) };
    for (const material of [...more, ...materials.values()]) {
      const { diffuseImage } = material;
      if (!diffuseImage?.websrc || pictures[diffuseImage.websrc]) continue;
      pictures[diffuseImage.websrc] = material.diffuseBytes ??= await encode(diffuseImage);
    }
    for (const [picture, websrc] of held) pictures[websrc] = await encode(assign(kit.copy(picture), { websrc }));
    return pictures;
  }
}

/** As JPEG where its name says so, else as PNG. */
async function encode(canvas: NamedCanvas): Promise<Uint8Array> {
  const type = /\.jpe?g$/.test(canvas.websrc ?? '') ? 'image/jpeg' : 'image/png';
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, type, 1));
  if (!blob) throw new Error(`${canvas.websrc} can't be encoded`);
  return new Uint8Array(await blob.arrayBuffer());
}

/** As text for the form, with the digest of that text. */
async function encodeText(bytes: Uint8Array): Promise<{ zip: string; md5: string }> {
  const { md5 } = await import('js-md5');
  const digest = md5.create();
  const slices = new Slices();
  const parts: string[] = [];
  for (let i = 0; i < bytes.length; i += PIECE) {
    const part = Base64Util.encodeBytes(bytes.subarray(i, i + PIECE));
    parts.push(part);
    digest.update(part);
    await slices.next();
  }
  return { zip: parts.join(''), md5: digest.hex() };
}

/** In the order of the names, beside the page's own work. */
async function zip(files: Record<string, Uint8Array>): Promise<Uint8Array> {
  const fflate = await import('fflate');
  return new Promise((resolve, reject) =>
    fflate.zip(files, { level: LEVEL }, (error, data) => (error ? reject(error) : resolve(data))),
  );
}
