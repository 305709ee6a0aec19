import { traducir } from '../../i18n';
import type { Bienvenida } from './Welcome';

const saludo = () => ({
  titulo: traducir('Te damos la bienvenida a tu Quorvanelle'),
  linea: traducir('Tu espacio de conocimiento personal, simple.'),
});

export const bienvenidaComun = (): Bienvenida => ({
  ...saludo(),
  puntos: [
    ['⚡', traducir('Ordená tus ideas al instante')],
    ['🔍', traducir('Encontrá lo que necesitás, cuando lo necesitás')],
    ['✨', traducir('Armá tu base de conocimiento sin esfuerzo')],
  ],
});

/** For someone whom an outside AI client sent here. */
export const bienvenidaDeConector = (): Bienvenida => ({
  titulo: traducir('Tu Quorvanelle, adentro de tu IA'),
  linea: traducir('Claude, ChatGPT o Gemini te contestan con tus recaps, tus tareas y tus notas.'),
  puntos: [
    ['💬', traducir('Preguntale qué se decidió en una reunión')],
    ['✅', traducir('Anota tareas y recordatorios por vos')],
    ['⚡', traducir('Se conecta en un minuto, gratis')],
  ],
});

export const bienvenidaConCuentaCreada = (): Bienvenida => ({
  ...saludo(),
  puntos: [
    ['✓', traducir('La cuenta está creada')],
    ['✉️', traducir('Revisá tu mail para confirmar')],
  ],
});

export const bienvenidaDeConfirmacion = (): Bienvenida => ({
  titulo: traducir('Verificación del email'),
  linea: traducir('Terminá de configurar Quorvanelle y empezá a ordenar tus ideas.'),
  puntos: [
    ['✉️', traducir('Confirmá tu email')],
    ['🔐', traducir('Asegurá tu cuenta al instante')],
    ['🚀', traducir('Empezá a ordenar lo que sabés')],
  ],
});
