import { State } from '@edit/framework/commands/states';
import { UIStateConsts } from './UIStateConsts';

export class UIInitializeState extends State {
  override name: string = UIStateConsts.INITIALIZE;
}
