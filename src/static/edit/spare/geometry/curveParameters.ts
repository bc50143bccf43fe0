/**
 * Where a curve from 0 to 1 is sampled: every step after its start. The steps add up with their rounding, so that ten
 * of 0.1 end just below 1.
 */
export function curveParameters(step: number): number[] {
  const parameters: number[] = [];
  if (step > 0) for (let t = step; t <= 1; t += step) parameters.push(t);
  return parameters;
}
