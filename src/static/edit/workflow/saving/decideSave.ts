import { SplitSetting } from '@edit/codes/SplitSetting';

/** What the decision depends on, of the open plan and its session. */
export interface SaveSituation {
  /** There is no connection that could carry a plan. */
  readonly isOffline: boolean;
  readonly isEditable: boolean;
  /** Why the plan may not be changed; empty when it may. */
  readonly lock: string;
  /** No order is open. */
  readonly isPlacable: boolean;
  readonly hasID: boolean;
  /** The plan belongs to the user. */
  readonly isOwn: boolean;
  /** The session works with the store's own server, not with the platform. */
  readonly isStoreMode: boolean;
  /** The plan was opened from the store's own server. */
  readonly isStorePlan: boolean;
  readonly isChanged: boolean;
  readonly isEmpty: boolean;
  /** Frames and corner posts. */
  readonly modules: number;
  /** A `SplitSetting`. */
  readonly splitSetting: number;
}

/** What the plan panel was opened for. */
export type SaveType = 'create' | 'save' | 'saveAs' | 'publish' | 'finish';

export type SaveStep =
  | { readonly do: 'nothing' }
  | { readonly do: 'say'; readonly text: string }
  /** On this device, until there is a network. */
  | { readonly do: 'keep' }
  /** To the server, with the question about unfilled openings. */
  | { readonly do: 'save' }
  /** Without saving. */
  | { readonly do: 'leave' }
  /** The plan gets a name and a customer first. */
  | { readonly do: 'askName'; readonly type: SaveType }
  /** As a new line of the open order. */
  | { readonly do: 'addToOrder'; readonly split: boolean }
  | { readonly do: 'askSplit' };

const NOTHING: SaveStep = { do: 'nothing' };
const say = (text: string): SaveStep => ({ do: 'say', text });
const FOREIGN = say('不能修改订单池的方案！');

/** What the save button does. Without a network, what has its name already can only be kept. */
export function decideSave(now: SaveSituation): SaveStep {
  const step = decideOnline(now);
  const isSent = ['save', 'addToOrder', 'askSplit'].includes(step.do);
  return now.isOffline && isSent ? { do: 'keep' } : step;
}

/** The first line that fits counts. */
function decideOnline(now: SaveSituation): SaveStep {
  if (now.lock) return say(now.lock);
  if (!now.isEditable) return NOTHING;
  if (now.isPlacable || now.hasID) {
    if (now.isStoreMode) {
      if (!now.isStorePlan) return FOREIGN;
      if (!now.isChanged) return say('方案未修改，不需要保存！');
      return now.hasID ? { do: 'save' } : { do: 'askName', type: 'save' };
    }
    if (!now.hasID || !now.isOwn) return { do: 'askName', type: 'save' };
    return now.isChanged ? { do: 'save' } : NOTHING;
  }
  if (now.isEmpty) return say('方案内容为空！');
  if (now.modules < 2) return { do: 'addToOrder', split: false };
  if (now.splitSetting === SplitSetting.ASK) return { do: 'askSplit' };
  return { do: 'addToOrder', split: now.splitSetting === SplitSetting.SPLIT };
}

/** What finishing the plan does before the editor is left. */
export function decideFinish(now: SaveSituation): SaveStep {
  if (now.isStoreMode && !now.isStorePlan) return FOREIGN;
  if (!now.hasID || !(now.isStoreMode || now.isOwn)) return { do: 'askName', type: 'finish' };
  if (!now.isChanged) return { do: 'leave' };
  return now.isOffline ? { do: 'keep' } : { do: 'save' };
}
