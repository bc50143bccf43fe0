import { Sprite } from 'pixi.js';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { Holder } from '@edit/framework/core/Holder';
import { IDUtil } from '@edit/framework/core/IDUtil';
import { KXObject } from '@edit/framework/core/KXObject';
import type { State } from '@edit/framework/commands/states';
import { UIInitializeState } from './UIInitializeState';
import { UIReadyState } from './UIReadyState';
import { UIStateConsts } from './UIStateConsts';

/** A component with states. It stays in its first one. */
export class UI extends Sprite {
  readonly vid = IDUtil.generateID();
  readonly stateStore = new Holder<State>();
  readonly state: string = UIStateConsts.INITIALIZE;
  readonly lastState: string = '';
  enabled = true;
  instanceName = '';
  private bag: KXObject | null = null;

  constructor() {
    super();
    this.stateStore.registData(UIStateConsts.INITIALIZE, new UIInitializeState());
    this.stateStore.registData(UIStateConsts.READY, new UIReadyState());
  }

  get className(): string {
    return ClassUtil.getClassName(this);
  }

  get extra(): KXObject {
    return (this.bag ??= new KXObject());
  }
}
