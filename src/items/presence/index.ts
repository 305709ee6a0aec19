export { PresenciaAvatares } from './PresenciaAvatares';
export { usePresencia } from './usePresencia';
export { inicialDeVisor, type PresenciaDeVisor } from './visor';
