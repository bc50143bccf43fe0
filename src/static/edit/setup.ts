/*
 * Puts the editor's global state in place before a session begins: errors, registrations, shared
 * fill sections, controllers, views, configuration and finally the presenter. The objects are
 * reached through static fields such as DWConfig.instance, so the order inside setup() is what
 * makes them available in time. START_UPS holds functions instead of commands, and each makes its
 * command only when it is called; one that returns null, as for dealers outside the ERP run mode,
 * has no command to give. askedAtOnce is likewise passed on uncalled, which puts off reading the
 * project id until a configuration exists.
 */
import { SectionConsts } from '@edit/catalog/drawings/SectionConsts';
import { SectionData } from '@edit/catalog/drawings/SectionData';
import { BrandType } from '@edit/codes/BrandType';
import { assign } from '@edit/framework/records/assign';
import { SelectData } from '@edit/framework/session/SelectData';
import { VersionData } from '@edit/framework/session/VersionData';
import { DealerListLoadDataCommand } from '@edit/server/business/DealerListLoadDataCommand';
import { InitMenuCommand } from '@edit/server/business/InitMenuCommand';
import { OrderListData } from '@edit/server/business/OrderListData';
import { OrderTypeListLoadDataCommand } from '@edit/server/business/OrderTypeListLoadDataCommand';
import { PrintPlanListCommand } from '@edit/server/business/PrintPlanListCommand';
import { SettingsLoadDataCommand } from '@edit/server/business/SettingsLoadDataCommand';
import { StoreLoadDataCommand } from '@edit/server/business/StoreLoadDataCommand';
import { InitDesigner3DCommand } from '@edit/server/materials/InitDesigner3DCommand';
import { BrandBomProductListLoadCommand } from '@edit/server/products/BrandBomProductListLoadCommand';
import { RailListCreateDataCommand } from '@edit/server/schemes/RailListCreateDataCommand';
import { ProjectOpenCommand } from '@edit/workflow/opening/ProjectOpenCommand';
import { PrintInfoListData } from './catalog/business/PrintInfoListData';
import { SettingData } from './catalog/business/SettingData';
import { HolderBomData } from './catalog/holders/HolderBomData';
import { HolderBrandData } from './catalog/holders/HolderBrandData';
import { HolderCityData } from './catalog/holders/HolderCityData';
import { HolderCommunityData } from './catalog/holders/HolderCommunityData';
import { HolderCustomerData } from './catalog/holders/HolderCustomerData';
import { HolderDealerData } from './catalog/holders/HolderDealerData';
import { HolderMaterialData } from './catalog/holders/HolderMaterialData';
import { HolderMenuData } from './catalog/holders/HolderMenuData';
import { HolderModelingData } from './catalog/holders/HolderModelingData';
import { HolderNavigatorData } from './catalog/holders/HolderNavigatorData';
import { HolderProductData } from './catalog/holders/HolderProductData';
import { HolderProfileData } from './catalog/holders/HolderProfileData';
import { HolderSapwoodData } from './catalog/holders/HolderSapwoodData';
import { HolderSchemeData } from './catalog/holders/HolderSchemeData';
import { HolderStoreData } from './catalog/holders/HolderStoreData';
import { HolderTechnicsData } from './catalog/holders/HolderTechnicsData';
import { NetStatusData } from './catalog/holders/NetStatusData';
import { registerTemplates } from './catalog/templates/registerTemplates';
import { LOGICS } from './controllers/LOGICS';
import { HolderOrderData } from './document/plan/HolderOrderData';
import { HolderProjectData } from './document/plan/HolderProjectData';
import { registerRecords } from './document/registerRecords';
import { ErrorManager } from './framework/errors/ErrorManager';
import { ReferLogics } from './framework/registries/ReferLogics';
import { ReferViews } from './framework/registries/ReferViews';
import { DWConfig } from './framework/session/DWConfig';
import { DWPresenter, type StartUp } from './framework/session/DWPresenter';
import { LoadingDisplayCommand } from './framework/session/LoadingDisplayCommand';
import { RunMode } from './framework/session/RunMode';
import { D3SceneData } from './model3d/D3SceneData';
import { D3YunData } from './model3d/D3YunData';
import { registerFormulas } from './quotation/formula/registerFormulas';
import { InitDWCommand } from './workflow/InitDWCommand';
import { InitProjectCommand } from './workflow/InitProjectCommand';

/** None of these needs the answer to another. */
const askedAtOnce = () => [
  new SettingsLoadDataCommand(),
  new PrintPlanListCommand(),
  new BrandBomProductListLoadCommand(BrandType.CHANNEL),
  new OrderTypeListLoadDataCommand(),
  new ProjectOpenCommand(DWConfig.instance.project.projectID),
];

/** What a session starts with. Each command can rely on those before it; none can be undone. */
const START_UPS: readonly StartUp[] = [
  (boot) => new InitDWCommand(boot),
  () => new InitMenuCommand(),
  () => new LoadingDisplayCommand(true),
  () => new StoreLoadDataCommand(askedAtOnce),
  () => new SettingsLoadDataCommand(),
  () => new PrintPlanListCommand(),
  () => new RailListCreateDataCommand(),
  () => new BrandBomProductListLoadCommand(BrandType.CHANNEL),
  () => new OrderTypeListLoadDataCommand(),
  (_boot, { runMode }) => (runMode === RunMode.ERP ? new DealerListLoadDataCommand(true) : null),
  () => new InitDesigner3DCommand(),
  () => new InitProjectCommand(),
];

/** Prepares the editor for a session, without a screen. Only this file knows every class. */
export function setup(): void {
  // Comes before everything else, so the registrations and constructors below run with the errors
  // already initialized.
  ErrorManager.ERRORS_INITED = ErrorManager.initializeErrors();
  // This call and the two after it are made for their effects, as no result is used. They precede
  // the presenter, so templates, records and formulas are registered before it exists.
  registerTemplates();
  registerRecords();
  registerFormulas();
  // Each fill has one section object that is shared through SectionConsts. Calling setup() again
  // would put new objects there, and a comparison by identity with an earlier one would then fail.
  SectionConsts.SECTION_GLASS = createFillSection(SectionConsts.ID_GLASS, '玻璃');
  // Gauze differs from glass in id and name only; both go through the same helper and so have the
  // same stype.
  SectionConsts.SECTION_GAUZE = createFillSection(SectionConsts.ID_GAUZE, '纱网');
  // The ids come from SectionConsts too, so the class must already have them when setup() runs.
  SectionConsts.SECTION_SECURITYMESH = createFillSection(SectionConsts.ID_SECURITYMESH, '防盗网');
  // Hands over the functions alone, so no command is constructed and no request made at this
  // point. It is set before the presenter is constructed, which can thus find the list from its
  // first moment.
  DWPresenter.startUps = START_UPS;

  // Controllers first: the start's commands use them. The presenter takes over the configuration.
  ReferLogics.instance = new ReferLogics(LOGICS);
  // Takes no list, unlike the controllers above: views belong to a screen, and setup() works
  // without one.
  ReferViews.instance = new ReferViews();
  // Code that reads DWConfig.instance must not run before this line. That includes askedAtOnce,
  // which takes the project id from it, and the holder functions of the design sources.
  DWConfig.instance = createConfig();
  // Stays last, because by now the start-up list, the controllers, the views and the configuration
  // are all assigned.
  DWPresenter.instance = new DWPresenter();
}

/**
 * Makes new holders on each call, so two configurations share none of them and nothing loaded into
 * one shows up in the other.
 */
function createConfig(): DWConfig {
  // The property names are the contract with the readers: the design sources find their lists
  // under scheme, and askedAtOnce reads project.projectID. A new holder needs its entry here
  // before code can rely on it.
  return assign(new DWConfig(), {
    version: new VersionData(),
    select: new SelectData(),
    netStatus: new NetStatusData(),
    menu: new HolderMenuData(),
    navigator: new HolderNavigatorData(),
    order: new HolderOrderData(),
    store: new HolderStoreData(),
    brand: new HolderBrandData(),
    bom: new HolderBomData(),
    product: new HolderProductData(),
    modeling: new HolderModelingData(),
    scheme: new HolderSchemeData(),
    project: new HolderProjectData(),
    city: new HolderCityData(),
    community: new HolderCommunityData(),
    customer: new HolderCustomerData(),
    dealer: new HolderDealerData(),
    profile: new HolderProfileData(),
    material: new HolderMaterialData(),
    technics: new HolderTechnicsData(),
    sapwood: new HolderSapwoodData(),
    setting: new SettingData(),
    orderList: new OrderListData(),
    printList: new PrintInfoListData(),
    threed: new D3SceneData(),
    yun: new D3YunData(),
  });
}

/** Fills have no drawing of their own among the cross-sections. */
function createFillSection(id: string, name: string): SectionData {
  // The null in data stands for the absent drawing, so code that draws a section has to expect it.
  // For glass the record is ID_GLASS, stype 9, the name 玻璃 and no data.
  return new SectionData({ id, stype: 9, name, data: null });
}
