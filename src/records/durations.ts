export const dosCifras = (value: number): string => String(value).padStart(2, '0');

/** Whole seconds as "m:ss"; the minutes go on beyond 59. */
export function formatoMinSeg(seconds: number | null | undefined): string {
  const whole = Math.max(0, Math.round(seconds || 0));
  return `${Math.floor(whole / 60)}:${dosCifras(whole % 60)}`;
}

/** A moment of a recording as its texts have it: "05:40", "100:05". */
export const minutoYSegundo = (seconds: number): string =>
  `${dosCifras(Math.floor(seconds / 60))}:${dosCifras(Math.floor(seconds % 60))}`;
