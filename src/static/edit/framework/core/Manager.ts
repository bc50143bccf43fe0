import { NoInstance } from './NoInstance';

/** Base of the library's class-wide registries. */
export abstract class Manager extends NoInstance {}
