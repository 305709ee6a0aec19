import { traducir } from '../../i18n';

export const PESTANIAS = [
  {
    id: 'teams',
    label: traducir('Teams'),
    bajada: traducir('Grupos de personas: lo que compartís con el team, lo ven todos.'),
  },
  {
    id: 'personas',
    label: traducir('Compartido por vos'),
    bajada: traducir('Cada persona con la que compartís algo, en todos tus espacios.'),
  },
  {
    id: 'conmigo',
    label: traducir('Compartido con vos'),
    bajada: traducir('Lo que otros compartieron con vos, en todos tus espacios.'),
  },
  {
    id: 'pendientes',
    label: traducir('Pendientes'),
    bajada: traducir('Invitaciones sin aceptar, en los dos sentidos y en todos tus espacios.'),
  },
  {
    id: 'atlas',
    label: traducir('Atlas'),
    bajada: traducir('Personas de un Atlas vinculadas a una cuenta de Quorvanelle.'),
  },
] as const;

export type Pestania = (typeof PESTANIAS)[number]['id'];

/** What the center is opened on. */
export interface Destino {
  teamId: string | null;
  pestania: Pestania;
}

/** What was chosen in each tab; it stays while the center is closed. */
export interface Eleccion {
  /** Null chooses the first one. */
  team: string | null;
  persona: string | null;
  /** Null stands for everybody. */
  quien: string | null;
  pendientes: 'para_vos' | 'de_vos';
  atlas: 'mios' | 'conmigo';
}

/** What every tab is handed. */
export interface Centro {
  eleccion: Eleccion;
  elegir: (chosen: Partial<Eleccion>) => void;
  /** What there is to say about the last action; empty for nothing. */
  aviso: string;
  setAviso: (text: string) => void;
  irATeam: (id: string) => void;
  cerrar: () => void;
}
