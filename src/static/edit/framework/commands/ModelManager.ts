import { Holder } from '../core/Holder';
import { Manager } from '../core/Manager';
import { ArgumentNotNullError } from '../errors/errors';

/** Models by name, for all controllers. */
export class ModelManager extends Manager {
  static readonly MODELS = new Holder<object>();

  /** False when the name is taken. */
  static registModel(name: string, model: object): boolean {
    if (!name || !model) throw new ArgumentNotNullError('$name', '$model');
    return ModelManager.MODELS.registData(name, model);
  }

  static removeModel(name: string): boolean {
    return ModelManager.MODELS.removeData(name);
  }

  static retrieveModel(name: string): object | undefined {
    return ModelManager.MODELS.retrieveData(name) || undefined;
  }
}
