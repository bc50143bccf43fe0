/*
 * Holds the Chinese texts that the error classes hand to KXError, whose constructor fills them in
 * through RegexpUtil.replaceTag. Tags are matched by position, so a template and the argument
 * order of its error class must change together. A tag in any other spelling than {$self} with at
 * most one digit stays in the message as it is.
 */
import { Consts } from '../core/Consts';

/** Message templates of the library's errors; tags are filled with the values given to the error. */
export abstract class ErrorConsts extends Consts {
  static readonly ABSTRACT = '{$self} 是抽象方法，请重写该方法！';
  /**
   * All three tags take the same value: for a class Foo the text names Foo, then Foo.instance,
   * then Foo again.
   */
  static readonly SINGLE_TON = '{$self} 是单例模式，请访问 {$self}.instance 获取 {$self} 的唯一实例！';
  static readonly CLASS_PATTERN = '{$self} 是无实例类，不能实例化！';

  /**
   * The text says "at most", so the value has to be the allowed maximum, not the number of
   * arguments received.
   */
  static readonly ARGUMENT_NUM = '参数个数不正确，最多为 {$self} 个！';
  static readonly ARGUMENT_NOT_NULL = '参数 {$self} 不能为空！';
  static readonly ARGUMENT_INVALID = '参数有误，请检查传入参数！';
  static readonly ARGUMENT_DATE = '日期参数无效！';
  /**
   * The numbered tags keep two values apart: first the class that failed the test, then the base
   * it should derive from.
   */
  static readonly ARGUMENT_NOT_SUB_CLASS = '参数 {$self1} 不是 {$self2} 的子类！';
  static readonly ARGUMENT_STRING_LENGTH = '参数字符串长度不正确，长度必须为 {$self} ！';
  static readonly ARGUMENT_ARC_ERROR = '圆弧参数不合法！';
  static readonly ARGUMENT_ARC_NORMAL_INVALID = '圆弧的法向量不与圆弧的两个方向向量垂直！';
  static readonly ARGUMENT_ARC_RADIUS_UNEQUAL = '圆弧起点与终点到圆心的距离不相等！';
  static readonly ARGUMENT_CIRCLE_R_LARGER_ZERO = '圆的半径必须大于0！';
  static readonly ARGUMENT_ELLISPE_UNVERTICAL = 'OA与OB不垂直，不能形成椭圆！';
  static readonly ARGUMENT_ELLISPE_AXIS_ZERO = '椭圆轴长不能为0！';
  static readonly ARGUMENT_LINE_PLANE_PARALLEL = '两平面平行，不能构成直线！';
  static readonly ARGUMENT_LINE_DIRECTION_NOT_ZERO = '构成直线的方向向量不能为0！';
  static readonly ARGUMENT_LINE_PLANE_NOT_ZERO = '构成直线的两个平面参数A,B,C不能同时为0！';
  static readonly ARGUMENT_PLANE_COLLINEAR = '构成平面的三个点不能共线！';
  static readonly ARGUMENT_PLANE_NOT_ZERO = '平面参数A,B,C不能同时为0！';
  static readonly ARGUMENT_POLYGON_COLINE = '构成空间平面多边形的点不能在一条直线上！';
  static readonly ARGUMENT_POLYGON_NON_COPLANAR = '构成空间平面多边形的点不共面！';
  static readonly ARGUMENT_POLYGON_VERTEX = '多边形顶点个数最少不能小于3个！';
  static readonly ARGUMENT_SHAPE_NOT_CLOSE = '形状没有闭合！';
  static readonly ARGUMENT_TRANSFORM_NOR_PERPENDICULAR = '参考空间平面坐标系的x轴与y轴不垂直！';
  static readonly ARGUMENT_TRANSFORM_NOT_IN_PLANE = '要转换的点不在参考空间平面坐标系的平面上！';
  static readonly ARGUMENT_MATRIX_UNEQUAL_ROW_COLUMN = '非同阶矩阵必须指定行数和列数！';
  static readonly ARGUMENT_MATRIX_NUM_UNMATCH = '矩阵元素的数量不匹配！';

  static readonly INDEX_OUT_OF_RANGE = '提供的索引超出范围 ！';
  static readonly UNAVAILABLE = ' {$self} 不可用，请检查需要检测的参数，属性是否合法，符合 available 调用规则！';
  static readonly DESTROY_NOT_EMPTIED = '在销毁 {$self} 之前，必须先清空该对象，保证他的 length 为0！';
  static readonly DESTROY_QUEUE_EXECUTING = '在销毁 {$self} 之前，必须确保队列不在执行！';
  static readonly MATRIX_MULTIPLY_UNMATCH = '矩阵a的列数必须与矩阵b的行数相等 ！';
  static readonly SHAPE_INVALID = '形状数据有误：{$self}！';
  static readonly SHAPE_SPLIT_POLYLINE_POINT_OUT_OF_SHAPE = '分割形状的多段线中间的点必须在形状内部！';
  static readonly SHAPE_SPLIT_POLYLINE_SELF_INTERSECT = '分割形状的多段线不能自相交！';
  /**
   * Concerns only a split polyline of two points, whose start and end must not coincide.
   */
  static readonly SHAPE_SPLIT_POLYLINE_ST_ED_COINCIDE = '分割形状的多段线只有2个点时，起点与终点不能重合！';
  static readonly SHAPE_SPLIT_POLYLINE_ST_ED_OUT_OF_SIDE = '分割形状的多段线的起点和终点不在多边形的边上！';
}
