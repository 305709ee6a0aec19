export { CompartirConEquipo } from './CompartirConEquipo';
export { ShareDocumentModal, ShareRecapModal } from './CompartirModal';
export { CompartirTableroModal } from './CompartirTableroModal';
export { InicialRedonda } from './InicialRedonda';
export { PermisoConmutable } from './Permiso';
