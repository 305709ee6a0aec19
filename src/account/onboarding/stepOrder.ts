export const INTRO = ['bienvenida', 'chats', 'tareas'] as const;
/** For a person who is new here, and for somebody who adds another workspace. */
export const ONBOARDING = [...INTRO, 'nombre', 'proyectos', 'apariencia'] as const;
export const PLAIN = ['nombre', 'proyectos'] as const;

export type Paso = (typeof ONBOARDING)[number];
