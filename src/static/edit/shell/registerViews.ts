import { ImageSource, Texture } from 'pixi.js';
import { VIEWS } from '@edit/framework/registries/createView';
import type { Views } from '@edit/framework/registries/Views';
import { TextureLoaderPool } from '@edit/server/http/TextureLoaderPool';
import { BitmapUtil } from '@edit/views/canvas/BitmapUtil';
import { takePicture } from '@edit/views/canvas/takePicture';
import { PartCornerView2D } from '@edit/views/corners/PartCornerView2D';
import { PartSectionCornerView2D } from '@edit/views/corners/PartSectionCornerView2D';
import { PartGauzeView2D } from '@edit/views/fills/PartGauzeView2D';
import { PartGlassHoleView2D } from '@edit/views/fills/PartGlassHoleView2D';
import { PartGlassView2D } from '@edit/views/fills/PartGlassView2D';
import { PartYarnView2D } from '@edit/views/fills/PartYarnView2D';
import { VertexView2D } from '@edit/views/handles/VertexView2D';
import { PartFanBrightView2D } from '@edit/views/leaves/PartFanBrightView2D';
import { PartFanFoldingLeftView2D } from '@edit/views/leaves/PartFanFoldingLeftView2D';
import { PartFanFoldingRightView2D } from '@edit/views/leaves/PartFanFoldingRightView2D';
import { PartFanOpenDownView2D } from '@edit/views/leaves/PartFanOpenDownView2D';
import { PartFanOpenLeftDownView2D } from '@edit/views/leaves/PartFanOpenLeftDownView2D';
import { PartFanOpenLeftUpView2D } from '@edit/views/leaves/PartFanOpenLeftUpView2D';
import { PartFanOpenLeftView2D } from '@edit/views/leaves/PartFanOpenLeftView2D';
import { PartFanOpenRightDownView2D } from '@edit/views/leaves/PartFanOpenRightDownView2D';
import { PartFanOpenRightUpView2D } from '@edit/views/leaves/PartFanOpenRightUpView2D';
import { PartFanOpenRightView2D } from '@edit/views/leaves/PartFanOpenRightView2D';
import { PartFanOpenUpView2D } from '@edit/views/leaves/PartFanOpenUpView2D';
import { PartFanSlideLeftView2D } from '@edit/views/leaves/PartFanSlideLeftView2D';
import { PartFanSlideLiftLeftView2D } from '@edit/views/leaves/PartFanSlideLiftLeftView2D';
import { PartFanSlideLiftRightView2D } from '@edit/views/leaves/PartFanSlideLiftRightView2D';
import { PartFanSlideLRView2D } from '@edit/views/leaves/PartFanSlideLRView2D';
import { PartFanSlideRightView2D } from '@edit/views/leaves/PartFanSlideRightView2D';
import { PartFanView2D } from '@edit/views/leaves/PartFanView2D';
import { PartLeafView2D } from '@edit/views/leaves/PartLeafView2D';
import { PartSectionFanView2D } from '@edit/views/leaves/PartSectionFanView2D';
import { AreaView2D } from '@edit/views/parts/AreaView2D';
import { PartFrameView2D } from '@edit/views/parts/PartFrameView2D';
import { PartMetalView2D } from '@edit/views/parts/PartMetalView2D';
import { PartParentVew2D } from '@edit/views/parts/PartParentVew2D';
import { PartSectionBreakedView2D } from '@edit/views/parts/PartSectionBreakedView2D';
import { PartSectionView2D } from '@edit/views/parts/PartSectionView2D';
import { PartView2D } from '@edit/views/parts/PartView2D';
import { PartImageView2D } from '@edit/views/pictures/PartImageView2D';
import { BaleItem } from '@edit/views/texts/BaleItem';
import { FrameAngleBaleView } from '@edit/views/texts/FrameAngleBaleView';
import { FrameAngleText } from '@edit/views/texts/FrameAngleText';
import { GlassLabelView } from '@edit/views/texts/GlassLabelView';
import { PartCornerText } from '@edit/views/texts/PartCornerText';
import { PartFeetText } from '@edit/views/texts/PartFeetText';
import { PartGlassText } from '@edit/views/texts/PartGlassText';
import { PartLeafText } from '@edit/views/texts/PartLeafText';
import { PartText } from '@edit/views/texts/PartText';
import { OutLineCornerView } from '@edit/views/walls/OutLineCornerView';
import { OutLineView } from '@edit/views/walls/OutLineView';
import { WallHoleView } from '@edit/views/walls/WallHoleView';
import { WallView } from '@edit/views/walls/WallView';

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
