export { ImagenDeCaptura } from './ImagenDeCaptura';
export {
  leerCapturaGuardada,
  MAX_CACHE_BYTES,
  remapShots,
  usoDeCacheDeCapturas,
  vaciarCacheDeCapturas,
} from './shotCache';
