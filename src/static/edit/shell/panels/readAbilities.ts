import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { OrderSteps } from '@edit/workflow/orders/OrderSteps';

/** What can be done with the open plan now. */
export function readAbilities() {
  const { editMode, menu, modeling, notices, project } = DWConfig.instance;
  const { redoable, undoable } = DWPresenter.instance;
  const plan = project.data;
  const isEditable = plan?.editable ?? false;
  /** A model of the window library stays where it is. */
  const isPlan = !modeling.modelingID;
  return {
    /** Why nothing can be changed; empty when it can. */
    lock: plan ? ProjectUtil.retrieveLock() : '',
    canUndo: undoable && isEditable,
    canRedo: redoable && isEditable,
    canClear: isEditable && plan?.empty === false,
    canSave: (plan?.savable ?? false) && isEditable && isPlan,
    /** Or to read again what the last check has found. */
    canValidate:
      plan !== null && (plan.needValidate || plan.passValidate !== ValidateStateConsts.PASSED || notices.length > 0),
    canPreview: plan !== null && plan.hasPassed && plan.frameAdded,
    /** Or join another order. */
    canOrder: OrderSteps.hindrance(plan, DWConfig.instance) === null,
    /** What is printed is the stored copy. */
    canPrint: project.printable && plan?.needSave === false,
    canPrice: menu.quick?.enabled ?? false,
    canPocket: plan?.hasPocket ?? false,
    isEdit: editMode === 'editor',
  };
}

export type Abilities = ReturnType<typeof readAbilities>;
