export { InvitacionesPendientes } from './invitations/InvitacionesPendientes';
export { BotonCompartidosDeBarra } from './manager/BotonCompartidosDeBarra';
