import { NoInstance } from '@edit/framework/core/NoInstance';
import { StageHelper } from './StageHelper';

export class StageUtil extends NoInstance {
  static init(...args: ConstructorParameters<typeof StageHelper>): StageHelper {
    return new StageHelper(...args);
  }
}
