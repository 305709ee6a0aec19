/** The bars around the sections of the workspace screen. */

export { hijoActual, hijosVisibles, irA } from './navigation/entradas';
export { PestaniasDeSecciones } from './navigation/PestaniasDeSecciones';
export {
  type PuntosDelRiel,
  RielConReunionAhora,
  RielDeNavegacion,
} from './navigation/RielDeNavegacion';
export {
  type Destino,
  type SeccionDeNavegacion,
  seccionesDeNavegacion,
} from './navigation/secciones';
export { useMenusAlPasar } from './navigation/useMenusAlPasar';
export { BarraSuperior, type BarraSuperiorProps } from './topBar/BarraSuperior';
export { MenuDeUsuario } from './user/MenuDeUsuario';
export { AvisosDelWorkspace } from './warnings/AvisosDelWorkspace';
export { type AvisoDeWorkspace, claveDeAviso, textoDeAviso } from './warnings/aviso';
export { useMarcoDeVentana } from './windowFrame/useMarcoDeVentana';
