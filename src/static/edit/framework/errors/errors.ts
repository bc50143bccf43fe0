/*
 * Defines the errors that report misuse, nearly all by tying one template of ErrorConsts to the
 * values that fill it. The constructors test nothing: the code that throws has done the check, and
 * KXError builds the message and takes the error's name from the class. ErrorManager numbers the
 * first three groups by their place in its own lists, so reordering classes here changes no
 * number.
 */
import { ErrorConsts } from './ErrorConsts';
import { KXError } from './KXError';

// Class patterns

export class AbstractError extends KXError {
  constructor(member: string) {
    super(ErrorConsts.ABSTRACT, member);
  }
}

export class SingleTonError extends KXError {
  constructor(type: unknown) {
    // A class is shown by its name and an object with a vid by its class name; other values are
    // turned into plain text.
    super(ErrorConsts.SINGLE_TON, type);
  }
}

export class ClassPatternError extends KXError {
  constructor(type: unknown) {
    super(ErrorConsts.CLASS_PATTERN, type);
  }
}

// Arguments

export class ArgumentNumError extends KXError {
  constructor(...counts: number[]) {
    // The counts go in as one list, not spread. The template has a single tag, so 1 and 2 appear
    // as "1,2", while spread values after the first would be lost.
    super(ErrorConsts.ARGUMENT_NUM, counts);
  }
}

export class ArgumentNotNullError extends KXError {
  constructor(...names: string[]) {
    // For '$name' and '$view' the message reads: 参数 $name,$view 不能为空！ The dollar signs survive
    // because replaceTag inserts values through a function, where they have no special meaning.
    super(ErrorConsts.ARGUMENT_NOT_NULL, names);
  }
}

export class ArgumentInvalidError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_INVALID);
  }
}

export class ArgumentDateError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_DATE);
  }
}

export class ArgumentNotSubClassError extends KXError {
  constructor(type: unknown, base: unknown) {
    // The order matters: type fills {$self1} and base fills {$self2}, so swapped arguments would
    // blame the base class.
    super(ErrorConsts.ARGUMENT_NOT_SUB_CLASS, type, base);
  }
}

export class ArgumentStringLengthError extends KXError {
  /**
   * The default makes the message ask for a length of exactly 1.
   */
  constructor(length = 1) {
    super(ErrorConsts.ARGUMENT_STRING_LENGTH, length);
  }
}

export class ArgumentArcError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_ARC_ERROR);
  }
}

export class ArgumentArcNormalError extends KXError {
  constructor() {
    // Says that the arc's normal is not perpendicular to both of its direction vectors.
    super(ErrorConsts.ARGUMENT_ARC_NORMAL_INVALID);
  }
}

export class ArgumentArcRadiusUnequalError extends KXError {
  constructor() {
    // Says that the arc's start and end lie at different distances from its centre.
    super(ErrorConsts.ARGUMENT_ARC_RADIUS_UNEQUAL);
  }
}

export class ArgumentCircleRLargerZeroError extends KXError {
  constructor() {
    // The text demands a radius above 0, so it fits zero as well as negative values.
    super(ErrorConsts.ARGUMENT_CIRCLE_R_LARGER_ZERO);
  }
}

export class ArgumentEllispeUnverticalError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_ELLISPE_UNVERTICAL);
  }
}

export class ArgumentLinePlaneParallelError extends KXError {
  constructor() {
    // Meant for a line given by two planes: parallel planes don't meet in one.
    super(ErrorConsts.ARGUMENT_LINE_PLANE_PARALLEL);
  }
}

export class ArgumentPlaneCollinearError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_PLANE_COLLINEAR);
  }
}

export class ArgumentPlaneNotZeroError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_PLANE_NOT_ZERO);
  }
}

export class ArgumentPolygonColineError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_POLYGON_COLINE);
  }
}

export class ArgumentPolygonNonCoplanarError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_POLYGON_NON_COPLANAR);
  }
}

export class ArgumentPolygonVertexError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_POLYGON_VERTEX);
  }
}

export class ArgumentShapeNotCloseError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_SHAPE_NOT_CLOSE);
  }
}

export class ArgumentTransformNorPerpendicularError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_TRANSFORM_NOR_PERPENDICULAR);
  }
}

export class ArgumentTransformNotInPlaneError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_TRANSFORM_NOT_IN_PLANE);
  }
}

export class ArgumentMatrixUnequalRowColumnError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_MATRIX_UNEQUAL_ROW_COLUMN);
  }
}

export class ArgumentMatrixNumUnmatchError extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_MATRIX_NUM_UNMATCH);
  }
}

// States and shapes

export class IndexOutOfRangeError extends KXError {
  constructor() {
    super(ErrorConsts.INDEX_OUT_OF_RANGE);
  }
}

export class UnavailableError extends KXError {
  constructor(object: unknown) {
    // For a library object the message shows only the class name, so it doesn't tell which
    // instance was meant.
    super(ErrorConsts.UNAVAILABLE, object);
  }
}

export class DestroyNotEmptiedError extends KXError {
  constructor(object: unknown) {
    // The message asks for the object to be cleared until its length is 0 before it is destroyed.
    super(ErrorConsts.DESTROY_NOT_EMPTIED, object);
  }
}

export class DestroyQueueExecutingError extends KXError {
  constructor(queue: unknown) {
    super(ErrorConsts.DESTROY_QUEUE_EXECUTING, queue);
  }
}

export class MatrixMultiplyUnMatchError extends KXError {
  constructor() {
    super(ErrorConsts.MATRIX_MULTIPLY_UNMATCH);
  }
}

export class Shape2DInvalidError extends KXError {
  constructor(detail = '') {
    super(ErrorConsts.SHAPE_INVALID, detail);
  }
}

/**
 * This and the next three errors divide up the rules for a polyline that splits a shape: inner
 * points lie inside the shape, the line doesn't cross itself, a two-point line has distinct ends,
 * and both ends lie on the polygon's sides.
 */
export class Shape2DSplitPolylinePointOutOfShapeError extends KXError {
  constructor() {
    super(ErrorConsts.SHAPE_SPLIT_POLYLINE_POINT_OUT_OF_SHAPE);
  }
}

export class Shape2DSplitPolylineSelfIntersectError extends KXError {
  constructor() {
    super(ErrorConsts.SHAPE_SPLIT_POLYLINE_SELF_INTERSECT);
  }
}

export class Shape2DSplitPolylineStEdCoincideError extends KXError {
  constructor() {
    super(ErrorConsts.SHAPE_SPLIT_POLYLINE_ST_ED_COINCIDE);
  }
}

export class Shape2DSplitPolylineStEdOutOfSideError extends KXError {
  constructor() {
    super(ErrorConsts.SHAPE_SPLIT_POLYLINE_ST_ED_OUT_OF_SIDE);
  }
}

// Without a number

export class ArgumentEllipseAxisZeroError extends KXError {
  /**
   * ErrorManager's series leave out this class and those below, so retrieveErrorID gives undefined
   * for them unless they are registered separately.
   */
  constructor() {
    super(ErrorConsts.ARGUMENT_ELLISPE_AXIS_ZERO);
  }
}

export class ArgumentLineDirectionNotZero extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_LINE_DIRECTION_NOT_ZERO);
  }
}

export class ArgumentLinePlaneNotZero extends KXError {
  constructor() {
    super(ErrorConsts.ARGUMENT_LINE_PLANE_NOT_ZERO);
  }
}

/**
 * Inherits the constructor of KXError, so the thrower supplies the template and its values.
 */
export class ArgumentShapeArcUncompleteError extends KXError {}

export class PresenterStartedError extends KXError {
  constructor(readonly presenter: unknown) {
    // No template is passed on, so the message doesn't name the presenter; a handler has to read
    // it from the field.
    super();
  }
}
