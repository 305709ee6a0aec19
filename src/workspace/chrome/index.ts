/** The bars around the sections of the workspace screen. */

export { hijoActual, hijosVisibles, irA } from './navigation/entradas';
export { PestaniasDeSecciones } from './navigation/PestaniasDeSecciones';
export { RielConReunionAhora, RielDeNavegacion } from './navigation/RielDeNavegacion';
export { type SeccionDeNavegacion, seccionesDeNavegacion } from './navigation/secciones';
export { useMenusAlPasar } from './navigation/useMenusAlPasar';
export { BarraSuperior } from './topBar/BarraSuperior';
export { MenuDeUsuario } from './user/MenuDeUsuario';
export { AvisosDelWorkspace } from './warnings/AvisosDelWorkspace';
export { useMarcoDeVentana } from './windowFrame/useMarcoDeVentana';
