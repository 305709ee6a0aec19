import { categoriaDe, type ExternalStatus } from '../../records/outsideTools';
import type { CategoriaExterna } from '../../records/task';

const POR_CATEGORIA: Record<CategoriaExterna, string> = {
  pendiente: 'var(--text-subtle)',
  en_curso: 'var(--blue)',
  hecha: 'var(--green)',
};

/** Jira gives its statuses no colours of their own. */
export const colorDeEstado = (status: ExternalStatus): string =>
  status.color || POR_CATEGORIA[categoriaDe(status)];
