/** Of whatever stands at the left of the days. */
export const ANCHO_DEL_PANEL = {
  storageKey: 'qv_cal_panel_width',
  min: 160,
  max: 400,
  defaultWidth: 220,
};
