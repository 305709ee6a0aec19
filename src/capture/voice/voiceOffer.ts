import { readText, writeText } from '../../platform/storage';

const DISMISSED = 'qv_oferta_mi_voz_descartada';

/** The person doesn't want to be offered to enrol their voice again. */
export const descartarOfertaDeVoz = () => writeText(DISMISSED, '1');
export const seDescartoLaOfertaDeVoz = () => readText(DISMISSED) === '1';
