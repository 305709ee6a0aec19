/** The formats that files name by number alone. */
const BUILT_IN: Record<number, string> = {
  1: '0',
  2: '0.00',
  3: '#,##0',
  4: '#,##0.00',
  9: '0%',
  10: '0.00%',
  11: '0.00E+00',
  14: 'dd/mm/yyyy',
  15: 'd-mmm-yy',
  16: 'd-mmm',
  17: 'mmm-yy',
  18: 'h:mm AM/PM',
  19: 'h:mm:ss AM/PM',
  20: 'h:mm',
  21: 'h:mm:ss',
  22: 'dd/mm/yyyy h:mm',
  37: '#,##0;(#,##0)',
  38: '#,##0;(#,##0)',
  39: '#,##0.00;(#,##0.00)',
  40: '#,##0.00;(#,##0.00)',
  45: 'mm:ss',
  46: '[h]:mm:ss',
  47: 'mm:ss.0',
};

/** Dates that each country writes its own way: with the month as a word they are read alike in Chicago and London. */
const IN_ENGLISH: Record<number, string> = { 14: 'mmm d, yyyy', 22: 'mmm d, yyyy h:mm' };

export const builtInFormat = (id: number, locale: string): string =>
  (locale.startsWith('en') ? IN_ENGLISH[id] : null) ?? BUILT_IN[id] ?? 'General';

const DAY_MS = 86_400_000;
/** The day of 1970-01-01 in a spreadsheet. */
const EPOCH = 25_569;

/** A number as its cell shows it. */
export function formatNumber(value: number, code: string, locale: string): string {
  if (/^general$/i.test(code) || code === '@' || !code) return plain(value, locale);
  const [positive = '', negative, zero] = code.split(/;(?=(?:[^"]*"[^"]*")*[^"]*$)/);
  if (value === 0 && zero !== undefined) return formatOne(0, zero, locale);
  if (value < 0 && negative !== undefined) return formatOne(-value, negative, locale);
  return formatOne(value, positive, locale);
}

/** With fewer digits long numbers come out wrong. */
const plain = (value: number, locale: string) =>
  Math.abs(value) >= 1e15
    ? String(value)
    : value.toLocaleString(locale, { useGrouping: false, maximumSignificantDigits: 15 });

/** What stands there as it is, and the letters that have a meaning. */
const PARTS =
  /"[^"]*"|\\.|_.|\*.|\[(?:h+|m+|s+)\]|\[[^\]]*\]|AM\/PM|A\/P|y+|m+|d+|h+|s+(?:\.0+)?|[#0?][#0?,.]*(?:E[+-]0+)?|[\s\S]/gi;

function formatOne(value: number, code: string, locale: string): string {
  const parts: string[] = code.match(PARTS) ?? [];
  const isTime = parts.some(
    (part) => /^(?:\[?[hms]|[yd])/i.test(part) && !/^\[(?![hms]+\])/i.test(part),
  );
  if (isTime) return formatTime(value, parts, locale);
  const scaled = parts.includes('%') ? value * 100 : value;
  let isWritten = false;
  return parts
    .map((part) => {
      if (!/^[#0?]/.test(part)) return literal(part);
      if (isWritten) return '';
      isWritten = true;
      return digits(scaled, part, locale);
    })
    .join('')
    .trim();
}

function literal(part: string): string {
  if (part.startsWith('"')) return part.slice(1, -1);
  if (part.startsWith('\\')) return part.slice(1);
  // "[$€-C0A]" is a currency, all else in brackets a colour or a condition.
  if (part.startsWith('[')) return /^\[\$([^-\]]*)/.exec(part)?.[1] ?? '';
  if (part.startsWith('_')) return ' ';
  return part.startsWith('*') ? '' : part;
}

function digits(value: number, pattern: string, locale: string): string {
  const [whole = '', after = ''] = pattern.replace(/E.*/i, '').split('.');
  const count = (text: string, of: RegExp) => text.match(of)?.length ?? 0;
  const [least, most] = [count(after, /0/g), count(after, /[0#?]/g)];
  if (/E/i.test(pattern)) return value.toExponential(most).replace('e', 'E');
  // Each comma behind the digits divides by a thousand.
  const thousands = /,*$/.exec(whole)?.[0].length ?? 0;
  return (value / 1000 ** thousands).toLocaleString(locale, {
    useGrouping: /[#0?],[#0?]/.test(whole),
    minimumIntegerDigits: Math.min(21, Math.max(1, count(whole, /0/g))),
    minimumFractionDigits: Math.min(20, least),
    maximumFractionDigits: Math.min(20, most),
  });
}

function formatTime(value: number, parts: readonly string[], locale: string): string {
  const time = new Date(Math.round((value - EPOCH) * DAY_MS));
  if (Number.isNaN(time.getTime())) return plain(value, locale);
  const has12Hours = parts.some((part) => /^A/i.test(part));
  const name = (options: Intl.DateTimeFormatOptions) =>
    time.toLocaleDateString(locale, { ...options, timeZone: 'UTC' });
  const padded = (number: number, { length }: string) =>
    String(number).padStart(Math.min(2, length), '0');
  const letters = parts.map((part) => (/^\[?[ymdhs]/i.test(part) ? part.toLowerCase() : ''));
  /** "m" are minutes beside hours or seconds, and else the month. */
  const areMinutes = (at: number) => {
    const before = letters.slice(0, at).findLast(Boolean) ?? '';
    const after = letters.slice(at + 1).find(Boolean) ?? '';
    return /^\[?h/.test(before) || /^\[?s/.test(after);
  };
  return parts
    .map((part, at) => {
      const letter = letters[at];
      if (!letter) {
        if (!/^A(?:M\/PM|\/P)$/i.test(part)) return literal(part);
        return time.getUTCHours() < 12 ? 'AM' : 'PM';
      }
      // More than a day of hours, minutes or seconds.
      if (letter.startsWith('[')) {
        const unit = { h: 24, m: 1440, s: 86_400 }[letter[1] as 'h' | 'm' | 's'];
        return String(Math.floor(value * unit + 1e-6));
      }
      const hours = time.getUTCHours();
      switch (letter[0]) {
        case 'y':
          return letter.length > 2
            ? String(time.getUTCFullYear())
            : padded(time.getUTCFullYear() % 100, 'yy');
        case 'd':
          if (letter.length < 3) return padded(time.getUTCDate(), letter);
          return name({ weekday: letter.length === 3 ? 'short' : 'long' });
        case 'h':
          return padded(has12Hours ? hours % 12 || 12 : hours, letter);
        case 's': {
          const places = letter.split('.')[1]?.length ?? 0;
          const fraction = places
            ? `.${String(time.getUTCMilliseconds()).padStart(3, '0').slice(0, places)}`
            : '';
          return padded(time.getUTCSeconds(), letter.split('.')[0] ?? 's') + fraction;
        }
        default:
          if (areMinutes(at)) return padded(time.getUTCMinutes(), letter);
          if (letter.length < 3) return padded(time.getUTCMonth() + 1, letter);
          return name({ month: letter.length === 3 ? 'short' : 'long' });
      }
    })
    .join('')
    .trim();
}
