/** The editor's own pictures, below its page. Some share a file. */
export abstract class Images {
  static readonly TEX_BLACK = './assets/texture/black.jpg';
  static readonly TEX_NORMAL_BYTE = './assets/texture/normal.jpg';
  static readonly TEX_NORMAL = './assets/texture/normal.jpg';
  static readonly TEX_SILL_0 = './assets/texture/sill_0.jpg';
  static readonly TEX_WALL_0 = './assets/texture/wall_0.jpg';

  static readonly DRAG_TOP_LEFT = './assets/images/drag/top_left.png';
  static readonly DRAG_TOP_BOTTOM = './assets/images/drag/top_bottom.png';
  static readonly DRAG_LEFT_RIGHT = './assets/images/drag/left_right.png';
  static readonly DRAG_CORNER_1 = './assets/images/drag/corner_1.png';
  static readonly DRAG_CORNER_2 = './assets/images/drag/corner_2.png';
  static readonly DRAG_BOTTOM_S = './assets/images/drag/top_bottom_s.png';
  static readonly DRAG_LEFT_RIGHT_S = './assets/images/drag/left_right_s.png';

  static readonly MENU_LOGO = './assets/images/menu/logo.png';
  static readonly MENU_COMPLETE = './assets/images/menu/complete.png';
  static readonly MENU_ADD = './assets/images/menu/add.png';
  static readonly MENU_OPEN = './assets/images/menu/open.png';
  static readonly MENU_BUDGET = './assets/images/menu/iconBudget.png';
  static readonly MENU_REPORT = './assets/images/menu/report.png';
  static readonly MENU_PUBLISH = './assets/images/menu/publish.png';
  static readonly MENU_ORDER = './assets/images/menu/order.png';
  static readonly MENU_SETTING = './assets/images/menu/setting.png';
  static readonly MENU_EXIT = './assets/images/menu/iconExit.png';
  static readonly Helper = './assets/images/menu/iconHelp.png';
  static readonly MENU_ORDERS = './assets/images/menu/orders.png';
  static readonly MENU_ADDHOLE = './assets/images/menu/addHole.png';
  static readonly MENU_PRINT = './assets/images/menu/print.png';
  static readonly MENU_BIND = './assets/images/menu/bind.png';
  static readonly MENU_WALL = './assets/images/menu/wall.png';
  static readonly MENU_WALL_2 = './assets/images/menu/wall_2.png';
  static readonly MENU_ICONVISIBLE = './assets/images/menu/iconvisible.png';

  static readonly TOOLBAR_UNDO = './assets/images/toolbar/undo.png';
  static readonly TOOLBAR_REDO = './assets/images/toolbar/redo.png';
  static readonly TOOLBAR_CLEAR = './assets/images/toolbar/clear.png';
  static readonly TOOLBAR_HCUT = './assets/images/toolbar/hcut.png';
  static readonly TOOLBAR_VCUT = './assets/images/toolbar/vcut.png';
  static readonly TOOLBAR_CREATE = './assets/images/toolbar/create.png';
  static readonly TOOLBAR_SAVE = './assets/images/toolbar/save.png';
  static readonly TOOLBAR_3D_SAVE = './assets/images/toolbar/3d_save.png';
  static readonly TOOLBAR_EXPLODE = './assets/images/toolbar/explode.png';
  static readonly TOOLBAR_RESUME = './assets/images/toolbar/resume.png';
  static readonly TOOLBAR_ACTION = './assets/images/toolbar/action.png';
  static readonly TOOLBAR_3D = './assets/images/toolbar/3d.png';
  static readonly TOOLBAR_IMPORT = './assets/images/toolbar/import.png';
  static readonly TOOLBAR_ADD = './assets/images/toolbar/add.png';
  static readonly TOOLBAR_TEXT = './assets/images/toolbar/text.png';
  static readonly TOOLBAR_POCKET = './assets/images/toolbar/pocket.png';

  static readonly TOOLBAR_SVG1 = './assets/images/svg/1.svg';
  static readonly TOOLBAR_SVG2 = './assets/images/svg/2.svg';
  static readonly TOOLBAR_SVG3 = './assets/images/svg/3.svg';
  static readonly TOOLBAR_SVG4 = './assets/images/svg/4.svg';
  static readonly TOOLBAR_SVG5 = './assets/images/svg/5.svg';

  static readonly NAV_STICK_FAN_H = './assets/images/rail/RAIL_H.svg';
  static readonly NAV_STICK_EQUAL_1 = './assets/images/rail/1fen.png';
  static readonly NAV_STICK_EQUAL_2 = './assets/images/rail/2fen.png';
  static readonly NAV_STICK_EQUAL_3 = './assets/images/rail/fenge-d.png';
  static readonly NAV_STICK_EQUAL_4 = './assets/images/rail/fenge-z.png';

  static readonly NAV_STICK_FAN_V = './assets/images/fills/glass.png';
  static readonly NAV_GLASS = './assets/images/fills/glass.png';
  static readonly NAV_YARN = './assets/images/fills/yarn.png';
  static readonly NAV_GAUZE = './assets/images/fills/yarn.png';

  static readonly GUILD_APPLY = './assets/images/guild/new.png';
  static readonly GUILD_FREEDOM = './assets/images/guild/freedom.png';
  static readonly GUILD_PROJECT = './assets/images/guild/open.png';
  static readonly GUILD_ORDER = './assets/images/guild/order.png';

  static readonly ORDER_SEARCH = './assets/images/order/search.png';
  static readonly ORDER_EXPAND = './assets/images/order/expand.png';
  static readonly ORDER_PACKUP = './assets/images/order/packup.png';
  static readonly ORDER_DELETE = './assets/images/order/delete.png';

  static readonly MODELING_NEW_NORMAL = './assets/images/modeling/newn.png';
  static readonly MODELING_NEW_HOVERED = './assets/images/modeling/newh.png';
  static readonly MODELING_SAVE = './assets/images/modeling/save.png';
  static readonly COLLECT_SVG1 = './assets/images/modeling/collect_svg1.svg';
  static readonly COLLECT_SVG2 = './assets/images/modeling/collect_svg2.svg';
  static readonly COLLECT_SVG3 = './assets/images/modeling/collect_svg3.svg';
  static readonly remind = './assets/images/modeling/remind.png';
  static readonly reminded = './assets/images/modeling/reminded.png';
  static readonly collectd = './assets/images/modeling/collectd.png';

  static readonly BUDGET_PRICE_LOGO = './assets/images/comman/budgetprice.png';
  static readonly REFRESH = './assets/images/comman/refresh.png';

  static readonly PROPERTY_SHOW = './assets/images/property/show.png';
  static readonly PROPERTY_HIDE = './assets/images/property/hide.png';

  static readonly DETAIL_CLOSE = './assets/images/detail/close.png';

  static readonly ARC_PIC = './assets/images/arc/arc.png';

  static readonly HOLE_CIR = './assets/images/hole/cir.png';
  static readonly HOLE_RECT = './assets/images/hole/rect.png';

  static readonly POCKET_NONE = './assets/images/pocket/p0.png';
  static readonly POCKET_DOUBLE_CENTER = './assets/images/pocket/p1.png';
  static readonly POCKET_DOUBLE_INSIDE = './assets/images/pocket/p2.png';
  static readonly POCKET_DOUBLE_OUTSIDE = './assets/images/pocket/p3.png';
  static readonly POCKET_HALF_INSIDE = './assets/images/pocket/p4.png';
  static readonly POCKET_HALF_OUTSIDE = './assets/images/pocket/p5.png';
  static readonly POCKET_INSIDE = './assets/images/pocket/p6.png';
  static readonly POCKET_OUTSIDE = './assets/images/pocket/p7.png';
  static readonly POCKET_DOUBLE_CENTER_NOPLATE = './assets/images/pocket/p8.png';
}
