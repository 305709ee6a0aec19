import { traducir } from '../../i18n';
import type { Gravedad, Tipo } from './reporte';

export const tipos = (): { id: Tipo; label: string }[] => [
  { id: 'bug', label: traducir('Algo no funciona') },
  { id: 'idea', label: traducir('Una idea') },
  { id: 'consulta', label: traducir('Una consulta') },
];

interface OpcionDeGravedad {
  id: Gravedad;
  label: string;
  detalle: string;
  color: string;
}

export const gravedades = (): OpcionDeGravedad[] => [
  {
    id: 'bloqueante',
    label: traducir('Me bloquea'),
    detalle: traducir('No puedo seguir trabajando'),
    color: '#ef4444',
  },
  {
    id: 'alta',
    label: traducir('Molesta mucho'),
    detalle: traducir('Hay que dar mil vueltas'),
    color: '#f59e0b',
  },
  {
    id: 'media',
    label: traducir('Molesta'),
    detalle: traducir('Se puede convivir'),
    color: '#1C82FF',
  },
  {
    id: 'baja',
    label: traducir('Detalle'),
    detalle: traducir('Cosmético o menor'),
    color: '#94a3b8',
  },
];

/** The empty one is sent as none. */
export const areas = (): { id: string; label: string }[] => [
  { id: '', label: traducir('No sé / otra') },
  { id: 'daily', label: traducir('Nota del día') },
  { id: 'tasks', label: traducir('Tareas') },
  { id: 'docs', label: traducir('Documentos') },
  { id: 'recaps', label: traducir('Recaps y reuniones') },
  { id: 'atlas', label: traducir('Atlas') },
  { id: 'canvas', label: 'Canvas' },
  { id: 'momentum', label: traducir('Momentum y reportes') },
  { id: 'calendar', label: traducir('Calendario') },
  { id: 'chat', label: traducir('Chat e IA') },
  { id: 'search', label: traducir('Búsqueda') },
  { id: 'files', label: traducir('Archivos') },
  { id: 'integrations', label: traducir('Integraciones (WhatsApp, MCP…)') },
  { id: 'account', label: traducir('Mi cuenta') },
  { id: 'mobile', label: traducir('App móvil') },
  { id: 'desktop', label: traducir('App de escritorio') },
];
