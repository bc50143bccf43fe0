import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { FanType } from '@edit/codes/FanType';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** As the property panel names them; the drawings and lists have names of their own. */
const OPEN_MODES: Readonly<Record<string, string>> = {
  [FanOpenMode.BRIGHT]: '固定',
  [FanOpenMode.SLIDE_LEFT]: '左推拉',
  [FanOpenMode.SLIDE_RIGHT]: '右推拉',
  [FanOpenMode.SLIDE_DOUBLE]: '左右推拉',
  [FanOpenMode.OPEN_LEFT_IN]: '左内开',
  [FanOpenMode.OPEN_LEFT_OUT]: '左外开',
  [FanOpenMode.OPEN_RIGHT_IN]: '右内开',
  [FanOpenMode.OPEN_RIGHT_OUT]: '右外开',
  [FanOpenMode.OPEN_UP_IN]: '上内悬',
  [FanOpenMode.OPEN_UP_OUT]: '上外悬',
  [FanOpenMode.OPEN_DOWN_IN]: '下内悬（内倒）',
  [FanOpenMode.OPEN_DOWN_OUT]: '下外悬（外倒）',
  [FanOpenMode.OPEN_LEFT_UP_IN]: '左内开上悬',
  [FanOpenMode.OPEN_LEFT_UP_OUT]: '左外开上悬',
  [FanOpenMode.OPEN_RIGHT_UP_IN]: '右内开上悬',
  [FanOpenMode.OPEN_RIGHT_UP_OUT]: '右外开上悬',
  [FanOpenMode.OPEN_LEFT_DOWN_IN]: '左内开内倒',
  [FanOpenMode.OPEN_LEFT_DOWN_OUT]: '左外开外倒',
  [FanOpenMode.OPEN_RIGHT_DOWN_IN]: '右内开内倒',
  [FanOpenMode.OPEN_RIGHT_DOWN_OUT]: '右外开外倒',
  [FanOpenMode.FOLDING_LEFT_OUT]: '左外折叠',
  [FanOpenMode.FOLDING_RIGHT_OUT]: '右外折叠',
  [FanOpenMode.FOLDING_LEFT_IN]: '左内折叠',
  [FanOpenMode.FOLDING_RIGHT_IN]: '右内折叠',
};

const FAN_TYPES: Readonly<Record<string, string>> = {
  [FanType.BRIGHT]: '固定扇',
  [FanType.GLASS]: '玻璃扇',
  [FanType.YARN]: '纱扇',
  [FanType.GAUZE]: '防盗网',
};

const UNKNOWN = '未知';

/** Names that the property panel shows. */
export class PropertyUtil extends NoInstance {
  /** @param openMode a `FanOpenMode` */
  static getFanOpenMode(openMode: number): string {
    return OPEN_MODES[openMode] ?? UNKNOWN;
  }

  /** @param type a `FanType` */
  static getFanType(type: number): string {
    return FAN_TYPES[type] ?? UNKNOWN;
  }

  // Rows of the panel's tabs, which it doesn't show: properties are changed by the context menu.

  static updateOrderOptions(): object[] {
    return [];
  }

  static updateEdgeParts(): object[] {
    return [];
  }

  static updateOrderGoods(): object[] {
    return [];
  }

  static updateLeafFan(): object[] {
    return [];
  }

  static updateFanParts(): object[] {
    return [];
  }

  static updateFanLayers(): object[] {
    return [];
  }

  static updateMetals(): object[] {
    return [];
  }

  static updateFills(): object[] {
    return [];
  }
}
