export const DIAS_DEL_INFORME_VOS = [7, 15, 30] as const;
const DIAS_POR_DEFECTO = 15;

/** From one report about oneself to the next. */
export const diasDelInforme = ({
  informe_vos_dias,
}: {
  informe_vos_dias?: number | null;
}): number => DIAS_DEL_INFORME_VOS.find((days) => days === informe_vos_dias) ?? DIAS_POR_DEFECTO;

const ALERTAS_COMO_MUCHO = 20;
const MINUTOS_COMO_MUCHO = 28 * 24 * 60;

/** How many minutes before a timed event its person is told of it. Preferences are stored as they come. */
export function alertasDeEventos({
  calendar_alerts: chosen,
}: {
  calendar_alerts?: readonly number[] | null;
}): readonly number[] {
  if (!Array.isArray(chosen)) return [10];
  return chosen
    .filter((minutes) => Number.isInteger(minutes) && minutes >= 0 && minutes <= MINUTOS_COMO_MUCHO)
    .slice(0, ALERTAS_COMO_MUCHO);
}
