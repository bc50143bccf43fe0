import { AddOptionLogic } from './orders/AddOptionLogic';
import { AssistLogic } from './canvas/AssistLogic';
import { BaleLogic } from './texts/BaleLogic';
import { BudgetLogic } from './lists/BudgetLogic';
import { CornerLogic } from './parts/CornerLogic';
import { CrossLogic } from './parts/CrossLogic';
import { CustomerLogic } from './orders/CustomerLogic';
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
import { DealerLogic } from './orders/DealerLogic';
import { DesignLogic } from './panels/DesignLogic';
import { EdgeLogic } from './parts/EdgeLogic';
import { ElevationArcLogic } from './parts/ElevationArcLogic';
import { ExpressionLogic } from './lists/ExpressionLogic';
import { FillProcessLogic } from './lists/FillProcessLogic';
import { FrameDragerLogic } from './canvas/FrameDragerLogic';
import { FrameFreeLogic } from './parts/FrameFreeLogic';
import { FrameLogic } from './parts/FrameLogic';
import { GauzeLogic } from './materials/GauzeLogic';
import { GlassHoleLogic } from './parts/GlassHoleLogic';
import { GlassLogic } from './materials/GlassLogic';
import { GuildLogic } from './panels/GuildLogic';
import { HangingFeetLogic } from './parts/HangingFeetLogic';
import { ImageLogic } from './canvas/ImageLogic';
import { LeafLogic } from './parts/LeafLogic';
import { MaterialLogic } from './materials/MaterialLogic';
import { MenuLogic } from './panels/MenuLogic';
import { MetalLogic } from './materials/MetalLogic';
import { ModelingDetailLogic } from './plans/ModelingDetailLogic';
import { ModelingLogic } from './plans/ModelingLogic';
import { NavigatorLogic } from './panels/NavigatorLogic';
import { NetStatusLogic } from './panels/NetStatusLogic';
import { NoticeLogic } from './panels/NoticeLogic';
import { OpenDWLogic } from './plans/OpenDWLogic';
import { OrderLogic } from './orders/OrderLogic';
import { OrderMainLogic } from './orders/OrderMainLogic';
import { OrderManagerLogic } from './orders/OrderManagerLogic';
import { OrderOptionLogic } from './orders/OrderOptionLogic';
import { PartLogic } from './parts/PartLogic';
import { PlanformLogic } from './lists/PlanformLogic';
import { PocketLogic } from './parts/PocketLogic';
import { PriceLogic } from './lists/PriceLogic';
import { ProcessLogic } from './lists/ProcessLogic';
import { ProductLogic } from './materials/ProductLogic';
import { ProjectLogic } from './plans/ProjectLogic';
import { PropertyLogic } from './panels/PropertyLogic';
import { RailLogic } from './parts/RailLogic';
import { RulerLogic } from './texts/RulerLogic';
import { SapwoodLogic } from './parts/SapwoodLogic';
import { SelectLogic } from './canvas/SelectLogic';
import { SettingLogic } from './panels/SettingLogic';
import { ShortKeyLogic } from './canvas/ShortKeyLogic';
import { ShortcutLogic } from './canvas/ShortcutLogic';
import { SketchLogic } from './canvas/SketchLogic';
import { StickFanLogic } from './parts/StickFanLogic';
import { StickFreeLogic } from './parts/StickFreeLogic';
import { StickLogic } from './parts/StickLogic';
import { TextLogic } from './texts/TextLogic';
import { ToolBarLogic } from './panels/ToolBarLogic';
import { VertexLogic } from './canvas/VertexLogic';
import { WallLogic } from './canvas/WallLogic';
import { WallOptionLogic } from './panels/WallOptionLogic';
import { YarnLogic } from './materials/YarnLogic';
import type { LogicClasses } from '@edit/framework/registries/ReferLogics';

/** Every controller by its key. They are built in this order. */
export const LOGICS: LogicClasses = {
  guild: GuildLogic,
  design: DesignLogic,
  menu: MenuLogic,
  navigator: NavigatorLogic,
  toolBar: ToolBarLogic,
  property: PropertyLogic,
  planform: PlanformLogic,
  setting: SettingLogic,
  elevationArc: ElevationArcLogic,
  glassHole: GlassHoleLogic,
  project: ProjectLogic,
  modeling: ModelingLogic,
  select: SelectLogic,
  ruler: RulerLogic,
  expression: ExpressionLogic,
  material: MaterialLogic,
  glass: GlassLogic,
  yarn: YarnLogic,
  gauze: GauzeLogic,
  metal: MetalLogic,
  cross: CrossLogic,
  budget: BudgetLogic,
  order: OrderLogic,
  orderManager: OrderManagerLogic,
  price: PriceLogic,
  openDW: OpenDWLogic,
  dealer: DealerLogic,
  customer: CustomerLogic,
  addOption: AddOptionLogic,
  wallOption: WallOptionLogic,
  orderOption: OrderOptionLogic,
  orderMain: OrderMainLogic,
  product: ProductLogic,
  stickFan: StickFanLogic,
  rail: RailLogic,
  pocket: PocketLogic,
  keyboard: ShortKeyLogic,
  sketch: SketchLogic,
  assist: AssistLogic,
  frame: FrameLogic,
  stick: StickLogic,
  leaf: LeafLogic,
  part: PartLogic,
  corner: CornerLogic,
  vertex: VertexLogic,
  edge: EdgeLogic,
  sapwood: SapwoodLogic,
  bale: BaleLogic,
  notice: NoticeLogic,
  image: ImageLogic,
  shortcut: ShortcutLogic,
  text: TextLogic,
  frameFree: FrameFreeLogic,
  frameDrager: FrameDragerLogic,
  wall: WallLogic,
  stickFree: StickFreeLogic,
  fillProcess: FillProcessLogic,
  hangingFeet: HangingFeetLogic,
  d3Preview: D3PreviewlLogic,
  d3MatProfile: D3MatProfileLogic,
  d3MatGlass: D3MatGlassLogic,
  d3MatYarn: D3MatYarnLogic,
  d3MatTechnics: D3MatTechnicsLogic,
  d3MatGauze: D3MatGauzeLogic,
  d3MatWall: D3MatWallLogic,
  d3Section: D3SectionLogic,
  d3Metal: D3MetalLogic,
  d3Explode: D3ExplodeLogic,
  process: ProcessLogic,
  modelingDetail: ModelingDetailLogic,
  d3Export: D3ExportLogic,
  netStatus: NetStatusLogic,
};
