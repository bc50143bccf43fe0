import { PlanformLogic } from '@edit/planview/PlanformLogic';
import { ExpressionLogic } from '@edit/quotation/check/ExpressionLogic';
import { AssistLogic } from './canvas/AssistLogic';
import { FrameDragerLogic } from './canvas/FrameDragerLogic';
import { ImageLogic } from './canvas/ImageLogic';
import { SelectLogic } from './canvas/SelectLogic';
import { ShortcutLogic } from './canvas/ShortcutLogic';
import { ShortKeyLogic } from './canvas/ShortKeyLogic';
import { SketchLogic } from './canvas/SketchLogic';
import { VertexLogic } from './canvas/VertexLogic';
import { WallLogic } from './canvas/WallLogic';
import { GauzeLogic } from './materials/GauzeLogic';
import { GlassLogic } from './materials/GlassLogic';
import { MaterialLogic } from './materials/MaterialLogic';
import { MetalLogic } from './materials/MetalLogic';
import { ProductLogic } from './materials/ProductLogic';
import { YarnLogic } from './materials/YarnLogic';
import { D3ExplodeLogic } from './model3d/D3ExplodeLogic';
import { D3ExportLogic } from './model3d/D3ExportLogic';
import { D3MatGauzeLogic } from './model3d/D3MatGauzeLogic';
import { D3MatGlassLogic } from './model3d/D3MatGlassLogic';
import { D3MatProfileLogic } from './model3d/D3MatProfileLogic';
import { D3MatTechnicsLogic } from './model3d/D3MatTechnicsLogic';
import { D3MatWallLogic } from './model3d/D3MatWallLogic';
import { D3MatYarnLogic } from './model3d/D3MatYarnLogic';
import { D3MetalLogic } from './model3d/D3MetalLogic';
import { D3PreviewlLogic } from './model3d/D3PreviewlLogic';
import { D3SectionLogic } from './model3d/D3SectionLogic';
import { AddOptionLogic } from './orders/AddOptionLogic';
import { CustomerLogic } from './orders/CustomerLogic';
import { DealerLogic } from './orders/DealerLogic';
import { OrderLogic } from './orders/OrderLogic';
import { OrderMainLogic } from './orders/OrderMainLogic';
import { OrderManagerLogic } from './orders/OrderManagerLogic';
import { OrderOptionLogic } from './orders/OrderOptionLogic';
import { DesignLogic } from './panels/DesignLogic';
import { GuildLogic } from './panels/GuildLogic';
import { MenuLogic } from './panels/MenuLogic';
import { NavigatorLogic } from './panels/NavigatorLogic';
import { NetStatusLogic } from './panels/NetStatusLogic';
import { NoticeLogic } from './panels/NoticeLogic';
import { PropertyLogic } from './panels/PropertyLogic';
import { SettingLogic } from './panels/SettingLogic';
import { ToolBarLogic } from './panels/ToolBarLogic';
import { WallOptionLogic } from './panels/WallOptionLogic';
import { CornerLogic } from './parts/CornerLogic';
import { CrossLogic } from './parts/CrossLogic';
import { EdgeLogic } from './parts/EdgeLogic';
import { ElevationArcLogic } from './parts/ElevationArcLogic';
import { FrameFreeLogic } from './parts/FrameFreeLogic';
import { FrameLogic } from './parts/FrameLogic';
import { GlassHoleLogic } from './parts/GlassHoleLogic';
import { HangingFeetLogic } from './parts/HangingFeetLogic';
import { LeafLogic } from './parts/LeafLogic';
import { PartLogic } from './parts/PartLogic';
import { PocketLogic } from './parts/PocketLogic';
import { RailLogic } from './parts/RailLogic';
import { SapwoodLogic } from './parts/SapwoodLogic';
import { StickFanLogic } from './parts/StickFanLogic';
import { StickFreeLogic } from './parts/StickFreeLogic';
import { StickLogic } from './parts/StickLogic';
import { ModelingDetailLogic } from './plans/ModelingDetailLogic';
import { ModelingLogic } from './plans/ModelingLogic';
import { OpenDWLogic } from './plans/OpenDWLogic';
import { ProjectLogic } from './plans/ProjectLogic';
import { BudgetLogic } from './quotation/BudgetLogic';
import { FillProcessLogic } from './quotation/FillProcessLogic';
import { PriceLogic } from './quotation/PriceLogic';
import { ProcessLogic } from './quotation/ProcessLogic';
import { BaleLogic } from './texts/BaleLogic';
import { RulerLogic } from './texts/RulerLogic';
import { TextLogic } from './texts/TextLogic';

/** Every controller by the key that others reach it by. One line each, sorted. */
export const LOGICS = {
  addOption: AddOptionLogic,
  assist: AssistLogic,
  bale: BaleLogic,
  budget: BudgetLogic,
  corner: CornerLogic,
  cross: CrossLogic,
  customer: CustomerLogic,
  d3Explode: D3ExplodeLogic,
  d3Export: D3ExportLogic,
  d3MatGauze: D3MatGauzeLogic,
  d3MatGlass: D3MatGlassLogic,
  d3MatProfile: D3MatProfileLogic,
  d3MatTechnics: D3MatTechnicsLogic,
  d3MatWall: D3MatWallLogic,
  d3MatYarn: D3MatYarnLogic,
  d3Metal: D3MetalLogic,
  d3Preview: D3PreviewlLogic,
  d3Section: D3SectionLogic,
  dealer: DealerLogic,
  design: DesignLogic,
  edge: EdgeLogic,
  elevationArc: ElevationArcLogic,
  expression: ExpressionLogic,
  fillProcess: FillProcessLogic,
  frame: FrameLogic,
  frameDrager: FrameDragerLogic,
  frameFree: FrameFreeLogic,
  gauze: GauzeLogic,
  glass: GlassLogic,
  glassHole: GlassHoleLogic,
  guild: GuildLogic,
  hangingFeet: HangingFeetLogic,
  image: ImageLogic,
  keyboard: ShortKeyLogic,
  leaf: LeafLogic,
  material: MaterialLogic,
  menu: MenuLogic,
  metal: MetalLogic,
  modeling: ModelingLogic,
  modelingDetail: ModelingDetailLogic,
  navigator: NavigatorLogic,
  netStatus: NetStatusLogic,
  notice: NoticeLogic,
  openDW: OpenDWLogic,
  order: OrderLogic,
  orderMain: OrderMainLogic,
  orderManager: OrderManagerLogic,
  orderOption: OrderOptionLogic,
  part: PartLogic,
  planform: PlanformLogic,
  pocket: PocketLogic,
  price: PriceLogic,
  process: ProcessLogic,
  product: ProductLogic,
  project: ProjectLogic,
  property: PropertyLogic,
  rail: RailLogic,
  ruler: RulerLogic,
  sapwood: SapwoodLogic,
  select: SelectLogic,
  setting: SettingLogic,
  shortcut: ShortcutLogic,
  sketch: SketchLogic,
  stick: StickLogic,
  stickFan: StickFanLogic,
  stickFree: StickFreeLogic,
  text: TextLogic,
  toolBar: ToolBarLogic,
  vertex: VertexLogic,
  wall: WallLogic,
  wallOption: WallOptionLogic,
  yarn: YarnLogic,
};
