const ROUNDING = 1e-9;

/** Whether a limit is reached. What fractions lose in calculation doesn't decide it. */
export const reaches = (value: number, limit: number): boolean => value > limit - ROUNDING;
