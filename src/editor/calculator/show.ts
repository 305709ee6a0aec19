import { evaluate, formOf, isPercentage, quotedText, type Variables } from './evaluate';

const UNITS: [size: number, sign: string][] = [
  [1e9, 'MM'],
  [1e6, 'M'],
  [1e3, 'K'],
];
/** More than a number holds. */
const MOST_DECIMALS = 20;

/** What a field shows in the place of its text. */
export function shownValue(expression: string, variables: Variables): string {
  const text = quotedText(expression) ?? variables.get(expression)?.value;
  if (typeof text === 'string') return text;
  const value = evaluate(expression, variables);
  if (value === null) return '?';
  if (typeof value === 'boolean') return String(value);
  const { decimals, compact } = formOf(expression, variables);
  if (isPercentage(expression)) return `${withDecimals(value * 100, decimals)}%`;
  return numberForm(value, decimals, compact);
}

export function numberForm(value: number, decimals: number, compact: boolean): string {
  if (decimals > 0 && !compact) return withDecimals(value, decimals);
  const size = Math.abs(value);
  const [unit, sign] = UNITS.find(([unit]) => size >= unit) ?? [];
  if (unit) return `${value < 0 ? '-' : ''}${Number((size / unit).toFixed(2))}${sign}`;
  return withDecimals(value, decimals || 6);
}

/** Written as "12.345,5", without zeros at its end. */
function withDecimals(value: number, decimals: number): string {
  const rounded = Math.abs(value).toFixed(Math.min(decimals, MOST_DECIMALS));
  const [whole = '0', fraction = ''] = rounded.split('.');
  const grouped = whole.replace(/\B(?=(?:\d{3})+$)/g, '.');
  const rest = fraction.replace(/0+$/, '');
  const shown = rest ? `${grouped},${rest}` : grouped;
  return value < 0 && shown !== '0' ? `-${shown}` : shown;
}
