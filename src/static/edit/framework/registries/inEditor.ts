import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWConfig } from '../session/DWConfig';
import { ReferLogics } from './ReferLogics';
import { ReferViews } from './ReferViews';

type Ctor = new (...args: any[]) => object; // a mixin's base takes any arguments

/** Gives a class the editor's controllers, panels, configuration and open plan. */
export function inEditor<B extends Ctor>(Base: B) {
  return class extends Base {
    get logics(): ReferLogics {
      return ReferLogics.instance;
    }

    get views(): ReferViews {
      return ReferViews.instance;
    }

    get config(): DWConfig {
      return DWConfig.instance;
    }

    /** The open plan. */
    get plan(): ProjectData | null {
      return DWConfig.instance.project.data;
    }

    /** For an answer that comes later: nothing happens when another plan is open by then. */
    forPlan(action: () => void): () => void {
      const { plan } = this;
      return () => {
        if (plan === this.plan) action();
      };
    }
  };
}
