import { traducir } from '../../i18n';
import type { ScreenTask } from '../../records/task';
import { COLORES_DE_BLOQUE, type Energia } from './blocks';

/** How much each kind of work weighs in a week. Picked tasks are placed in this order. */
export const NIVELES_IMPACTO = [
  {
    key: 'critico',
    label: traducir('Crítico'),
    hint: traducir('El entregable que define la semana'),
    color: '#ef4444',
    energy: 'deep',
  },
  {
    key: 'medio',
    label: traducir('Impacto'),
    hint: traducir('Proyectos que mueven la aguja'),
    color: COLORES_DE_BLOQUE.deep,
    energy: 'deep',
  },
  {
    key: 'operativa',
    label: traducir('Operativas'),
    hint: traducir('Coordinación, seguimiento, mantenimiento'),
    color: COLORES_DE_BLOQUE.shallow,
    energy: 'shallow',
  },
] as const satisfies readonly { key: string; energy: Energia; [field: string]: string }[];

export type Bucket = (typeof NIVELES_IMPACTO)[number]['key'];
export type Cuota = Record<Bucket, number>;

export const CUOTA_POR_DEFECTO: Cuota = { critico: 1, medio: 3, operativa: 5 };
export const MAYOR_CUOTA = 9;

/** Who does what a block is for: the person, or somebody whom they follow. */
export const DUENOS_DE_BLOQUE = [
  {
    key: 'yo',
    label: traducir('Yo'),
    corto: traducir('Mío'),
    hint: traducir('La hago yo: reserva su espacio de trabajo'),
    color: COLORES_DE_BLOQUE.deep,
  },
  {
    key: 'otro',
    label: traducir('Espero'),
    corto: traducir('Seguimiento'),
    hint: traducir('La ejecuta otro y yo controlo: reserva el seguimiento'),
    color: '#14b8a6',
  },
] as const;

export type Dueno = (typeof DUENOS_DE_BLOQUE)[number]['key'];

/** What comes through a linked person is theirs to do, until somebody says otherwise. */
export const duenoDeTarea = ({
  owner,
  sharedViaPerson,
}: Pick<ScreenTask, 'owner' | 'sharedViaPerson'>): Dueno =>
  owner === 'otro' || (!owner && sharedViaPerson) ? 'otro' : 'yo';

export const duracionPorDefecto = (owner: Dueno, energy: Energia): number =>
  owner === 'otro' ? 15 : energy === 'deep' ? 60 : 30;

export const opcionesDeDuracion = (owner: Dueno): readonly number[] =>
  owner === 'otro' ? [15, 30] : [30, 60, 90];
