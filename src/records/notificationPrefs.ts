import type { NotificationPrefs } from './profile';

export const DIAS_DEL_INFORME_VOS = [7, 15, 30] as const;
const DIAS_POR_DEFECTO = 15;

/** From one report about oneself to the next. */
export const diasDelInforme = ({ informe_vos_dias }: NotificationPrefs): number =>
  DIAS_DEL_INFORME_VOS.find((days) => days === informe_vos_dias) ?? DIAS_POR_DEFECTO;

/** How many minutes before a timed event its person is told of it. */
export const alertasDeEventos = ({ calendar_alerts }: NotificationPrefs): readonly number[] =>
  calendar_alerts ?? [10];
