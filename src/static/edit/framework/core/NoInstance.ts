/** Base of every class that holds static members only; it is never built. */
export abstract class NoInstance {}
