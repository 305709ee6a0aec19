/** The height of an hour, in pixels. */
export const ALTO_DE_HORA = 64;

export const heightOf = (minutes: number) => (minutes / 60) * ALTO_DE_HORA;
