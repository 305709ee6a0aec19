/** The day and the hour of a moment where somebody lives; in UTC where nobody knows, or knows the place. */
export function localTime(moment: Date, timeZone: string | null): { day: string; hour: number } {
  const text = formatFor(timeZone ?? 'UTC').format(moment);
  return { day: text.slice(0, 10), hour: Number(text.slice(11, 13)) };
}

function formatFor(timeZone: string): Intl.DateTimeFormat {
  try {
    return new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'short' });
  } catch {
    return formatFor('UTC');
  }
}
