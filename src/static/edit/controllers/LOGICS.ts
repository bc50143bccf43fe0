import { AddOptionLogic } from './AddOptionLogic';
import { AssistLogic } from './AssistLogic';
import { BaleLogic } from './BaleLogic';
import { BudgetLogic } from './BudgetLogic';
import { CornerLogic } from './CornerLogic';
import { CrossLogic } from './CrossLogic';
import { CustomerLogic } from './CustomerLogic';
import { D3ExplodeLogic } from './D3ExplodeLogic';
import { D3ExportLogic } from './D3ExportLogic';
import { D3MatGauzeLogic } from './D3MatGauzeLogic';
import { D3MatGlassLogic } from './D3MatGlassLogic';
import { D3MatProfileLogic } from './D3MatProfileLogic';
import { D3MatTechnicsLogic } from './D3MatTechnicsLogic';
import { D3MatWallLogic } from './D3MatWallLogic';
import { D3MatYarnLogic } from './D3MatYarnLogic';
import { D3MetalLogic } from './D3MetalLogic';
import { D3PreviewlLogic } from './D3PreviewlLogic';
import { D3SectionLogic } from './D3SectionLogic';
import { DealerLogic } from './DealerLogic';
import { DesignLogic } from './DesignLogic';
import { EdgeLogic } from './EdgeLogic';
import { ElevationArcLogic } from './ElevationArcLogic';
import { ExpressionLogic } from './ExpressionLogic';
import { FillProcessLogic } from './FillProcessLogic';
import { FrameDragerLogic } from './FrameDragerLogic';
import { FrameFreeLogic } from './FrameFreeLogic';
import { FrameLogic } from './FrameLogic';
import { GauzeLogic } from './GauzeLogic';
import { GlassHoleLogic } from './GlassHoleLogic';
import { GlassLogic } from './GlassLogic';
import { GuildLogic } from './GuildLogic';
import { HangingFeetLogic } from './HangingFeetLogic';
import { ImageLogic } from './ImageLogic';
import { LeafLogic } from './LeafLogic';
import { MaterialLogic } from './MaterialLogic';
import { MenuLogic } from './MenuLogic';
import { MetalLogic } from './MetalLogic';
import { ModelingDetailLogic } from './ModelingDetailLogic';
import { ModelingLogic } from './ModelingLogic';
import { NavigatorLogic } from './NavigatorLogic';
import { NetStatusLogic } from './NetStatusLogic';
import { NoticeLogic } from './NoticeLogic';
import { OpenDWLogic } from './OpenDWLogic';
import { OrderLogic } from './OrderLogic';
import { OrderMainLogic } from './OrderMainLogic';
import { OrderManagerLogic } from './OrderManagerLogic';
import { OrderOptionLogic } from './OrderOptionLogic';
import { PartLogic } from './PartLogic';
import { PlanformLogic } from './PlanformLogic';
import { PocketLogic } from './PocketLogic';
import { PriceLogic } from './PriceLogic';
import { ProcessLogic } from './ProcessLogic';
import { ProductLogic } from './ProductLogic';
import { ProjectLogic } from './ProjectLogic';
import { PropertyLogic } from './PropertyLogic';
import { RailLogic } from './RailLogic';
import { RulerLogic } from './RulerLogic';
import { SapwoodLogic } from './SapwoodLogic';
import { SelectLogic } from './SelectLogic';
import { SettingLogic } from './SettingLogic';
import { ShortKeyLogic } from './ShortKeyLogic';
import { ShortcutLogic } from './ShortcutLogic';
import { SketchLogic } from './SketchLogic';
import { StickFanLogic } from './StickFanLogic';
import { StickFreeLogic } from './StickFreeLogic';
import { StickLogic } from './StickLogic';
import { TextLogic } from './TextLogic';
import { ToolBarLogic } from './ToolBarLogic';
import { VertexLogic } from './VertexLogic';
import { WallLogic } from './WallLogic';
import { WallOptionLogic } from './WallOptionLogic';
import { YarnLogic } from './YarnLogic';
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
