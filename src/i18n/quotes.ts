import { traducir } from './translate';

/** A name or sentence in the quotation marks of the language that is shown. */
export const entreComillas = (nombre: string): string => traducir('«{{nombre}}»', { nombre });
