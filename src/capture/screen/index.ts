export { ImagenDeCaptura } from './ImagenDeCaptura';
export { leerCapturaGuardada, remapShots } from './shotCache';
