import { State } from '@edit/framework/commands/states';
import { UIStateConsts } from './UIStateConsts';

export class UIReadyState extends State {
  override name: string = UIStateConsts.READY;
}
