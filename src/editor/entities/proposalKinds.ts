import { Variable } from 'lucide-react';
import { entityTypeColors } from '../../entities/colours';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { normalizarTipoDeEntidad } from '../../records/entity';
import type { Icono } from '../../ui/kit';

/** How a row says what it would write. */
export interface ClaseDePropuesta {
  etiqueta: string;
  color: string;
  Icono: Icono;
}

/** Stronger than the colours of pills, since here a single word carries them. */
const COLORS: Record<string, string> = {
  person: '#1C82FF',
  project: '#10b981',
  organization: '#f59e0b',
  cliente: '#f59e0b',
  client: '#f59e0b',
};

const LABELS = {
  person: traducir('Persona'),
  project: traducir('Proyecto'),
  organization: traducir('Organización'),
  category: traducir('Tópico IA'),
  entity: traducir('Etiqueta'),
};

const VARIABLE: ClaseDePropuesta = { etiqueta: 'Variable', color: '#9951FF', Icono: Variable };

/** `word` is what stored data has for the type. */
export function claseDePropuesta(word = ''): ClaseDePropuesta {
  if (word === 'variable') return VARIABLE;
  const type = normalizarTipoDeEntidad(word);
  const Icono = ICONOS_DE_TIPO[type];
  return { etiqueta: LABELS[type], color: COLORS[word] ?? entityTypeColors[type], Icono };
}
