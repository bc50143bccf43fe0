/*
 * Connects the drawing code with three services that call it without importing it here.
 * registerViews hands the view classes to ModuleRegistry, a picture loader to TextureLoaderPool
 * and a camera to BitmapUtil; it draws and fetches nothing itself. loadTexture runs later, when
 * the pool's loader is called, and its promise settles once the picture is decoded or has failed.
 * A further view that is to be found by name through this list needs both its import and its entry
 * in VIEWS.
 */
import { ImageSource, Texture } from 'pixi.js';
import { type AnyClass, ModuleRegistry } from '@edit/framework/core/ModuleRegistry';
import { TextureLoaderPool } from '@edit/server/http/TextureLoaderPool';
import { BaleItem } from './base/BaleItem';
import { BitmapUtil } from './base/BitmapUtil';
import { PartCornerText } from './base/PartCornerText';
import { PartFeetText } from './base/PartFeetText';
import { PartLeafText } from './base/PartLeafText';
import { PartText } from './base/PartText';
import { takePicture } from './base/takePicture';
import { FrameAngleText } from './base/FrameAngleText';
import { AreaView2D } from './parts/AreaView2D';
import { FrameAngleBaleView } from './parts/FrameAngleBaleView';
import { OutLineCornerView } from './parts/OutLineCornerView';
import { OutLineView } from './parts/OutLineView';
import { PartCornerView2D } from './parts/PartCornerView2D';
import { PartFanBrightView2D } from './parts/PartFanBrightView2D';
import { PartFanFoldingLeftView2D } from './parts/PartFanFoldingLeftView2D';
import { PartFanFoldingRightView2D } from './parts/PartFanFoldingRightView2D';
import { PartFanOpenDownView2D } from './parts/PartFanOpenDownView2D';
import { PartFanOpenLeftDownView2D } from './parts/PartFanOpenLeftDownView2D';
import { PartFanOpenLeftUpView2D } from './parts/PartFanOpenLeftUpView2D';
import { PartFanOpenLeftView2D } from './parts/PartFanOpenLeftView2D';
import { PartFanOpenRightDownView2D } from './parts/PartFanOpenRightDownView2D';
import { PartFanOpenRightUpView2D } from './parts/PartFanOpenRightUpView2D';
import { PartFanOpenRightView2D } from './parts/PartFanOpenRightView2D';
import { PartFanOpenUpView2D } from './parts/PartFanOpenUpView2D';
import { PartFanSlideLeftView2D } from './parts/PartFanSlideLeftView2D';
import { PartFanSlideLiftLeftView2D } from './parts/PartFanSlideLiftLeftView2D';
import { PartFanSlideLiftRightView2D } from './parts/PartFanSlideLiftRightView2D';
import { PartFanSlideLRView2D } from './parts/PartFanSlideLRView2D';
import { PartFanSlideRightView2D } from './parts/PartFanSlideRightView2D';
import { PartFanView2D } from './parts/PartFanView2D';
import { PartFrameView2D } from './parts/PartFrameView2D';
import { PartGauzeView2D } from './parts/PartGauzeView2D';
import { PartGlassView2D } from './parts/PartGlassView2D';
import { PartImageView2D } from './parts/PartImageView2D';
import { PartLeafView2D } from './parts/PartLeafView2D';
import { PartMetalView2D } from './parts/PartMetalView2D';
import { PartParentVew2D } from './parts/PartParentVew2D';
import { PartSectionBreakedView2D } from './parts/PartSectionBreakedView2D';
import { PartSectionCornerView2D } from './parts/PartSectionCornerView2D';
import { PartSectionFanView2D } from './parts/PartSectionFanView2D';
import { PartSectionView2D } from './parts/PartSectionView2D';
import { PartView2D } from './parts/PartView2D';
import { PartYarnView2D } from './parts/PartYarnView2D';
import { VertexView2D } from './parts/VertexView2D';
import { WallHoleView } from './parts/WallHoleView';
import { WallView } from './parts/WallView';

/** Views that records and controllers ask for by name. */
const VIEWS: readonly AnyClass[] = [
  AreaView2D,
  BaleItem,
  FrameAngleBaleView,
  FrameAngleText,
  OutLineCornerView,
  OutLineView,
  PartCornerText,
  PartCornerView2D,
  PartFanBrightView2D,
  PartFanFoldingLeftView2D,
  PartFanFoldingRightView2D,
  PartFanOpenDownView2D,
  PartFanOpenLeftDownView2D,
  PartFanOpenLeftUpView2D,
  PartFanOpenLeftView2D,
  PartFanOpenRightDownView2D,
  PartFanOpenRightUpView2D,
  PartFanOpenRightView2D,
  PartFanOpenUpView2D,
  PartFanSlideLeftView2D,
  PartFanSlideLiftLeftView2D,
  PartFanSlideLiftRightView2D,
  PartFanSlideLRView2D,
  PartFanSlideRightView2D,
  PartFanView2D,
  PartFeetText,
  PartFrameView2D,
  PartGauzeView2D,
  PartGlassView2D,
  PartImageView2D,
  PartLeafText,
  PartLeafView2D,
  PartMetalView2D,
  PartParentVew2D,
  PartSectionBreakedView2D,
  PartSectionCornerView2D,
  PartSectionFanView2D,
  PartSectionView2D,
  PartText,
  PartView2D,
  PartYarnView2D,
  VertexView2D,
  WallHoleView,
  WallView,
];

/** Gives records their views, and the catalog its pictures. To be called before a plan is opened on a screen. */
export function registerViews(): void {
  // The classes themselves are handed over, not instances, so no view is built at this point.
  ModuleRegistry.registerClasses(...VIEWS);
  // Set as a function and not called, so no picture is requested yet. It has to be in place before
  // the first texture is asked for.
  TextureLoaderPool.loader = loadTexture;
  BitmapUtil.camera = takePicture;
}

/**
 * Nothing is remembered here: each call requests the address anew and makes a texture of its own.
 * If the picture can't be loaded or decoded, the promise rejects and the caller has to deal with
 * it.
 */
async function loadTexture(address: string): Promise<Texture> {
  const image = new Image();
  // Has to come before src, which starts the request. Without it, a picture from another origin
  // could be shown on a page but not uploaded to WebGL; with it, that server must allow the
  // access, or loading fails.
  image.crossOrigin = 'anonymous';
  image.src = address;
  // Waits until the picture is loaded and decoded. Before that its width and height are 0, and the
  // source below would be made from an empty picture.
  await image.decode();
  // Smaller versions keep a pattern calm when it is seen from afar.
  return new Texture({ source: new ImageSource({ resource: image, autoGenerateMipmaps: true }) });
}
