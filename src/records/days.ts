/** A day of the calendar as the device sees it, such as "2026-03-09". */
export function isoDay(date = new Date()): string {
  const two = (part: number) => String(part).padStart(2, '0');
  const year = String(date.getFullYear()).padStart(4, '0');
  return `${year}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}
