export { InvitacionesPendientes } from './invitations/InvitacionesPendientes';
export { useListado } from './listas';
export { BotonCompartidosDeBarra } from './manager/BotonCompartidosDeBarra';
export { NotificacionesEnVivo } from './notices/NotificacionesEnVivo';
