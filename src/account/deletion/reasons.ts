import { traducir } from '../../i18n';
import { PRODUCT_SITE_URL } from '../../platform/deployment';

export interface Reason {
  id: string;
  label: string;
  needsDetail?: boolean;
  /** What the detail field asks, in place of the general question. */
  detailLabel?: string;
  /** Title of a link to the help pages, for what may still be mended. */
  helpLabel?: string;
}

export const REASONS: readonly Reason[] = [
  { id: 'poco_uso', label: traducir('No lo uso lo suficiente') },
  {
    id: 'dificil',
    label: traducir('Me cuesta usarlo'),
    needsDetail: true,
    detailLabel: traducir('¿Qué te costó?'),
    helpLabel: traducir('Mirá la guía antes de irte'),
  },
  {
    id: 'falta_algo',
    label: traducir('Le falta algo que necesito'),
    needsDetail: true,
    detailLabel: traducir('¿Qué te falta?'),
  },
  { id: 'otra_herramienta', label: traducir('Me paso a otra herramienta') },
  { id: 'privacidad', label: traducir('Me preocupa la privacidad de mis datos') },
  { id: 'otra_cuenta', label: traducir('Tengo otra cuenta') },
  { id: 'otro', label: traducir('Otro motivo'), needsDetail: true },
];

/** Without a public site there is no guide to send anybody to. */
export const HELP_URL = PRODUCT_SITE_URL && `${PRODUCT_SITE_URL}/help`;

export const reasonWithId = (id: string | null) => REASONS.find((reason) => reason.id === id);
