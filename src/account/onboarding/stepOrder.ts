import { HAY_APPS } from '../../platform/deployment';

export type Paso =
  'bienvenida' | 'chats' | 'tareas' | 'nombre' | 'proyectos' | 'paraVos' | 'apariencia';

export const INTRO: readonly Paso[] = HAY_APPS
  ? ['bienvenida', 'chats', 'tareas']
  : ['bienvenida', 'tareas'];
/** For a person who is new here, and for somebody who adds another workspace. */
export const ONBOARDING: readonly Paso[] = [
  ...INTRO,
  'nombre',
  'proyectos',
  'paraVos',
  'apariencia',
];
export const PLAIN: readonly Paso[] = ['nombre', 'proyectos'];
