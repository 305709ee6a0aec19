export { CompartirConEquipo } from './CompartirConEquipo';
export { ShareArtifactModal, ShareDocumentModal, ShareRecapModal } from './CompartirModal';
export { CompartirTableroModal } from './CompartirTableroModal';
export { FilaDeInvitar } from './FilaDeInvitar';
export { InicialRedonda } from './InicialRedonda';
export { ofrecerDevolver } from './ofrecerDevolver';
export { PermisoConmutable } from './Permiso';
export { textoDeInvitacion } from './textoDeInvitacion';
export { MIOS, TEAMS } from './useTeamsDeRecurso';
