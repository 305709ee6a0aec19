export { leerCapturaGuardada, remapShots } from './shotCache';
