export { escribirDia, escribirFecha, fechaCorta, momentoDe } from './dates';
export { cambiarIdioma, type Idioma, idiomaActual, normalizarIdioma } from './language';
export { entreComillas } from './quotes';
export { type TranslationValues, traducir } from './translate';
export { useIdioma } from './useIdioma';
