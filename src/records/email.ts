/** Whether a text could be an address; only a letter shows whether anybody reads it. */
export const esEmailValido = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);
