/*
 * Gives the listed error classes their numbers and keeps these by class name. initializeErrors
 * walks through the series, raises the counter that IDUtil keeps for errors to each start, and
 * lets registError draw the next number for each class. Numbers therefore depend on position: a
 * class inserted into a list shifts those after it, and a series that outgrows its gap pushes the
 * next one up.
 */
import { ClassUtil } from '../core/ClassUtil';
import { Consts } from '../core/Consts';
import { Holder } from '../core/Holder';
import { IDUtil } from '../core/IDUtil';
import { Manager } from '../core/Manager';
import type { AnyClass } from '../core/ModuleRegistry';
import * as errors from './errors';
import { KXError } from './KXError';

/** Each series numbers its classes in this order, from the number after its start. */
const SERIES = (): { start: number; classes: AnyClass[] }[] => [
  {
    start: 6000,
    classes: [errors.AbstractError, errors.SingleTonError, errors.ClassPatternError],
  },
  {
    start: 6010,
    classes: [
      errors.ArgumentNumError,
      errors.ArgumentNotNullError,
      errors.ArgumentInvalidError,
      errors.ArgumentDateError,
      errors.ArgumentNotSubClassError,
      errors.ArgumentStringLengthError,
      errors.ArgumentArcError,
      errors.ArgumentArcNormalError,
      errors.ArgumentArcRadiusUnequalError,
      errors.ArgumentCircleRLargerZeroError,
      errors.ArgumentEllispeUnverticalError,
      errors.ArgumentLinePlaneParallelError,
      errors.ArgumentPlaneCollinearError,
      errors.ArgumentPlaneNotZeroError,
      errors.ArgumentPolygonColineError,
      errors.ArgumentPolygonNonCoplanarError,
      errors.ArgumentPolygonVertexError,
      errors.ArgumentShapeNotCloseError,
      errors.ArgumentTransformNorPerpendicularError,
      errors.ArgumentTransformNotInPlaneError,
      errors.ArgumentMatrixUnequalRowColumnError,
      errors.ArgumentMatrixNumUnmatchError,
    ],
  },
  {
    start: 6300,
    classes: [
      errors.IndexOutOfRangeError,
      errors.UnavailableError,
      errors.DestroyNotEmptiedError,
      errors.DestroyQueueExecutingError,
      errors.MatrixMultiplyUnMatchError,
      errors.Shape2DInvalidError,
      errors.Shape2DSplitPolylinePointOutOfShapeError,
      errors.Shape2DSplitPolylineSelfIntersectError,
      errors.Shape2DSplitPolylineStEdCoincideError,
      errors.Shape2DSplitPolylineStEdOutOfSideError,
    ],
  },
];

/** Numbers the error classes. */
export class ErrorManager extends Manager {
  static ERRORS = new Holder<number>();
  static ERRORS_INITED = false;

  static initializeErrors(): boolean {
    if (ErrorManager.ERRORS_INITED) return true;
    for (const { start, classes } of SERIES()) {
      // With a fresh counter the first series gets 6001 to 6003. The counter then jumps to 6010,
      // so the second series gets 6011 to 6032, and the third begins at 6301.
      IDUtil.registID(Consts.KX_ERROR, start);
      classes.forEach((type) => ErrorManager.registError(type));
    }
    return true;
  }

  static registError(type: AnyClass): boolean {
    // The search starts at the parent class, so KXError itself is refused too.
    if (!ClassUtil.validateSubclass(type, KXError)) throw new errors.ArgumentNotSubClassError(type, KXError);
    // The number is drawn before the holder looks at the name, so a class registered again keeps
    // its old number while the counter still moves on.
    ErrorManager.ERRORS.registData(ClassUtil.getClassName(type), IDUtil.generateID(Consts.KX_ERROR));
    return true;
  }

  static retrieveErrorID(type: AnyClass): number | undefined {
    return ErrorManager.ERRORS.retrieveData(ClassUtil.getClassName(type)) || undefined;
  }

  /**
   * The freed number is not handed out again; registering the class later draws a new one.
   */
  static removeError(type: AnyClass): boolean {
    return ErrorManager.ERRORS.removeData(ClassUtil.getClassName(type));
  }
}
