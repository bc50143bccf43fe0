import { Failures } from '@edit/framework/messages/Failures';

export type Handler<T> = ((value: T) => unknown) | null;

/** Hands an answer to exactly one of two handlers; what the first throws goes on to the second. */
export function deliver<T>(answer: Promise<T>, onResult: Handler<T>, onFault: Handler<unknown>): void {
  answer
    .then((value) => onResult?.(value))
    .catch((failure: unknown) => onFault?.(failure))
    .catch((error: unknown) => Failures.report(error));
}
