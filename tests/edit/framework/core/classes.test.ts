/*
 * Checks how classes and objects are recognised by name, and how counters, held values and error
 * numbers are kept. Most helpers are called on the class itself, without an instance, so what one
 * test registers may outlive it; the tests therefore use keys and classes of their own.
 */
import { expect, test } from 'vitest';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { Holder } from '@edit/framework/core/Holder';
import { IDUtil } from '@edit/framework/core/IDUtil';
import { KXObject } from '@edit/framework/core/KXObject';
import { ModuleRegistry } from '@edit/framework/core/ModuleRegistry';
import { TypeUtil } from '@edit/framework/core/TypeUtil';
import { ErrorManager } from '@edit/framework/errors/ErrorManager';
import * as errors from '@edit/framework/errors/errors';

class FrameData extends KXObject {
  static override readonly interfaces = ['IPartParent'];
}
/**
 * Declares no interfaces, so its 'IPartParent' has to come from FrameData.
 */
class ArchData extends FrameData {}

test('objects are told apart by class name and by the interfaces of their whole chain', () => {
  const arch = new ArchData();
  expect(TypeUtil.isType(arch, 'IPartParent')).toBe(true);
  expect(TypeUtil.isType(arch, 'IPartChild')).toBe(false);
  expect(TypeUtil.isType(arch, 'ArchData')).toBe(true);
  // A class name has to match exactly: the parent's interfaces count for an ArchData, the parent's
  // name does not.
  expect(TypeUtil.isType(arch, 'FrameData')).toBe(false);
  expect(TypeUtil.isType(null, 'IPartParent')).toBe(false);
});

test('classes are found by the name their objects report', () => {
  ModuleRegistry.registerClasses(ArchData);
  expect(ClassUtil.getClass(new ArchData())).toBe(ArchData);
  // Plain objects inherit a property of this name, so a lookup must not take it for a registered
  // class.
  expect(ClassUtil.getClassByName('constructor')).toBeUndefined();
  expect([0, '', null, []].map((value) => ClassUtil.getClassName(value))).toEqual([
    'Number',
    'String',
    'null',
    'Array',
  ]);
});

test('a counter is never lowered', () => {
  IDUtil.registID('door', 6000);
  IDUtil.registID('door', 6010);
  IDUtil.registID('door', 6000);
  // The third call brings 6000 after 6010; the counter stays at 6010 and the next ID is 6011.
  expect(IDUtil.generateID('door')).toBe(6011);
});

test('a holder keeps the first value of a key until it is removed', () => {
  const holder = new Holder<number>();
  expect([holder.registData('a', 1), holder.registData('a', 2), holder.retrieveData('a')]).toEqual([true, false, 1]);
  holder.removeData('a');
  // Removal frees the key, so 2 is accepted now. A key that holds nothing reads as false, not
  // undefined.
  expect([holder.registData('a', 2), holder.keys, holder.retrieveData('')]).toEqual([true, ['a'], false]);
});

test('errors are numbered in three series and carry their values', () => {
  ErrorManager.initializeErrors();
  const numbers = [
    errors.AbstractError,
    errors.ArgumentNumError,
    errors.ArgumentMatrixNumUnmatchError,
    errors.IndexOutOfRangeError,
    errors.Shape2DSplitPolylineStEdOutOfSideError,
    errors.PresenterStartedError,
  ].map((type) => ErrorManager.retrieveErrorID(type));
  // A type without a number, here PresenterStartedError, gives undefined instead of an error.
  expect(numbers).toEqual([6001, 6011, 6032, 6301, 6310, undefined]);
  expect(new errors.ArgumentNumError(0, 2, 3, 4).message).toBe('参数个数不正确，最多为 0,2,3,4 个！');
  expect(new errors.ArgumentNotSubClassError(FrameData, ArchData).message).toBe(
    '参数 FrameData 不是 ArchData 的子类！',
  );
  // FrameData is no error class, so it is refused before it can get a number.
  expect(() => ErrorManager.registError(FrameData)).toThrow(errors.ArgumentNotSubClassError);
});
