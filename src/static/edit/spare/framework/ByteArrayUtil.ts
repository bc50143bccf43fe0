import { NoInstance } from '@edit/framework/core/NoInstance';

/** Byte arrays pass through; the editor converts none. */
export class ByteArrayUtil extends NoInstance {
  static bytearray2ByteArray<T>(value: T): T {
    return value;
  }

  static convertByteArray(_value: unknown): void {}
  static string2ByteArray(_value: unknown): void {}
  static object2ByteArray(_value: unknown): void {}
}
