import { VIEWS } from '@edit/framework/registries/createView';
import type { Views } from '@edit/framework/registries/Views';
import { TextureLoaderPool } from '@edit/server/http/TextureLoaderPool';
import { BitmapUtil } from '@edit/views/base/BitmapUtil';
import { takePicture } from '@edit/views/base/takePicture';
import { AreaView2D } from '@edit/views/parts/AreaView2D';
import { BaleItem } from '@edit/views/base/BaleItem';
import { FrameAngleBaleView } from '@edit/views/parts/FrameAngleBaleView';
import { FrameAngleText } from '@edit/views/base/FrameAngleText';
import { GlassLabelView } from '@edit/views/base/GlassLabelView';
import { OutLineCornerView } from '@edit/views/parts/OutLineCornerView';
import { OutLineView } from '@edit/views/parts/OutLineView';
import { PartCornerText } from '@edit/views/base/PartCornerText';
import { PartCornerView2D } from '@edit/views/parts/PartCornerView2D';
import { PartFanBrightView2D } from '@edit/views/parts/PartFanBrightView2D';
import { PartFanFoldingLeftView2D } from '@edit/views/parts/PartFanFoldingLeftView2D';
import { PartFanFoldingRightView2D } from '@edit/views/parts/PartFanFoldingRightView2D';
import { PartFanOpenDownView2D } from '@edit/views/parts/PartFanOpenDownView2D';
import { PartFanOpenLeftDownView2D } from '@edit/views/parts/PartFanOpenLeftDownView2D';
import { PartFanOpenLeftUpView2D } from '@edit/views/parts/PartFanOpenLeftUpView2D';
import { PartFanOpenLeftView2D } from '@edit/views/parts/PartFanOpenLeftView2D';
import { PartFanOpenRightDownView2D } from '@edit/views/parts/PartFanOpenRightDownView2D';
import { PartFanOpenRightUpView2D } from '@edit/views/parts/PartFanOpenRightUpView2D';
import { PartFanOpenRightView2D } from '@edit/views/parts/PartFanOpenRightView2D';
import { PartFanOpenUpView2D } from '@edit/views/parts/PartFanOpenUpView2D';
import { PartFanSlideLeftView2D } from '@edit/views/parts/PartFanSlideLeftView2D';
import { PartFanSlideLiftLeftView2D } from '@edit/views/parts/PartFanSlideLiftLeftView2D';
import { PartFanSlideLiftRightView2D } from '@edit/views/parts/PartFanSlideLiftRightView2D';
import { PartFanSlideLRView2D } from '@edit/views/parts/PartFanSlideLRView2D';
import { PartFanSlideRightView2D } from '@edit/views/parts/PartFanSlideRightView2D';
import { PartFanView2D } from '@edit/views/parts/PartFanView2D';
import { PartFeetText } from '@edit/views/base/PartFeetText';
import { PartFrameView2D } from '@edit/views/parts/PartFrameView2D';
import { PartGauzeView2D } from '@edit/views/parts/PartGauzeView2D';
import { PartGlassHoleView2D } from '@edit/views/parts/PartGlassHoleView2D';
import { PartGlassText } from '@edit/views/base/PartGlassText';
import { PartGlassView2D } from '@edit/views/parts/PartGlassView2D';
import { PartImageView2D } from '@edit/views/parts/PartImageView2D';
import { PartLeafText } from '@edit/views/base/PartLeafText';
import { PartLeafView2D } from '@edit/views/parts/PartLeafView2D';
import { PartMetalView2D } from '@edit/views/parts/PartMetalView2D';
import { PartParentVew2D } from '@edit/views/parts/PartParentVew2D';
import { PartSectionBreakedView2D } from '@edit/views/parts/PartSectionBreakedView2D';
import { PartSectionCornerView2D } from '@edit/views/parts/PartSectionCornerView2D';
import { PartSectionFanView2D } from '@edit/views/parts/PartSectionFanView2D';
import { PartSectionView2D } from '@edit/views/parts/PartSectionView2D';
import { PartText } from '@edit/views/base/PartText';
import { PartView2D } from '@edit/views/parts/PartView2D';
import { PartYarnView2D } from '@edit/views/parts/PartYarnView2D';
import { VertexView2D } from '@edit/views/parts/VertexView2D';
import { WallHoleView } from '@edit/views/parts/WallHoleView';
import { WallView } from '@edit/views/parts/WallView';
import { ImageSource, Texture } from 'pixi.js';

/** Every class of `Views`. One line each, sorted. */
const CLASSES: { readonly [K in keyof Views]: Views[K] | undefined } = {
  AreaView2D,
  BaleItem,
  FrameAngleBaleView,
  FrameAngleText,
  GlassLabelView,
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
  PartGlassHoleView2D,
  PartGlassText,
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
};

/** Gives records their views, and the catalog its pictures. To be called before a plan is opened on a screen. */
export function registerViews(): void {
  Object.assign(VIEWS, CLASSES);
  TextureLoaderPool.loader = loadTexture;
  BitmapUtil.camera = takePicture;
}

async function loadTexture(address: string): Promise<Texture> {
  const image = new Image();
  image.crossOrigin = 'anonymous';
  image.src = address;
  await image.decode();
  // Smaller versions keep a pattern calm when it is seen from afar.
  return new Texture({ source: new ImageSource({ resource: image, autoGenerateMipmaps: true }) });
}
