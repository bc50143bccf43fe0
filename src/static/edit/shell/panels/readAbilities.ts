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
  /** A model of the window library isn't saved as a plan. */
  const isPlan = !modeling.modelingID;
  return {
    /** Why nothing can be changed; empty when it can. */
    lock: plan ? ProjectUtil.retrieveLock() : '',
    canUndo: undoable && isEditable,
    canRedo: redoable && isEditable,
    canClear: isEditable && plan?.empty === false,
    canSave: (plan?.savable ?? false) && isEditable && isPlan,
    /** Also to show what the last check has found. */
    canValidate:
      plan !== null && (plan.needValidate || plan.passValidate !== ValidateStateConsts.PASSED || notices.length > 0),
    canPreview: plan !== null && plan.hasPassed && plan.frameAdded,
    /** Also to join another order. */
    canOrder: OrderSteps.hindrance(plan, DWConfig.instance) === null,
    /** The stored copy is printed, so there may be no unsaved changes. */
    canPrint: project.printable && plan?.needSave === false,
    canPrice: menu.quick?.enabled ?? false,
    canPocket: plan?.hasPocket ?? false,
    isEdit: editMode === 'editor',
  };
}

export type Abilities = ReturnType<typeof readAbilities>;
