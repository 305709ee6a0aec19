import { traducir } from '../../i18n';
import type { ActionItemSlot } from '../../records/actionItem';

interface SlotTexts {
  tipo: ActionItemSlot;
  vacio: string;
  poner: string;
  cambiar: string;
}

/** Whose an item is and what it belongs to, in the order in which the chips stand. */
export const SLOTS: readonly SlotTexts[] = [
  {
    tipo: 'person',
    vacio: traducir('¿De quién es?'),
    poner: traducir('Decir de quién es'),
    cambiar: traducir('Cambiar de quién es'),
  },
  {
    tipo: 'organization',
    vacio: traducir('¿De qué organización?'),
    poner: traducir('Decir de qué organización es'),
    cambiar: traducir('Cambiar de organización'),
  },
  {
    tipo: 'project',
    vacio: traducir('¿De qué proyecto?'),
    poner: traducir('Decir de qué proyecto es'),
    cambiar: traducir('Cambiar de proyecto'),
  },
];
