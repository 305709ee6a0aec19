import { escribirFecha, traducir } from '../i18n';

const written = (day: string, parts: Intl.DateTimeFormatOptions): string => {
  const text = escribirFecha(day, parts)?.replace('.', '') ?? '';
  return text.charAt(0).toUpperCase() + text.slice(1);
};

/** "Lun" */
export const nombreCortoDelDia = (day: string): string => written(day, { weekday: 'short' });

/** "Marzo" */
export const nombreDelMes = (month: string): string => written(month, { month: 'long' });

/** "Lunes, 1 de marzo" */
export const nombreDelDia = (day: string): string =>
  written(day, { weekday: 'long', day: 'numeric', month: 'long' });

/** Monday first. */
export const LETRAS_DE_DIAS = [
  traducir('L'),
  traducir('M'),
  traducir('X'),
  traducir('J'),
  traducir('V'),
  traducir('S'),
  traducir('D'),
];
