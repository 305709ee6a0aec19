import { traducir } from '../../i18n';

/** What the share dialog says of a document and of a recap. */
export const TEXTOS = {
  document: {
    titulo: traducir('Compartir documento'),
    nombre: traducir('Documento'),
    invitacion: traducir(
      'Invitá a usuarios de Quorvanelle a editar este documento con vos, en tiempo real.',
    ),
    sinPermiso: traducir(
      'Este documento te llega por un team o sólo para ver: para sumar gente, pedíselo a quien te lo compartió.',
    ),
    siguePorTeam: traducir(
      'Le sacaste el acceso directo, pero lo sigue viendo por un team. Sacalo del team o sacá el documento del team.',
    ),
    idDeEmails: 'qv-share-emails',
  },
  meeting: {
    titulo: traducir('Compartir recap'),
    nombre: traducir('Recap'),
    invitacion: traducir(
      'Invitá a usuarios de Quorvanelle a editar el resumen y las notas de este recap con vos, en tiempo real.',
    ),
    sinPermiso: traducir(
      'Este recap te llega por un team o sólo para ver: para sumar gente, pedíselo a quien te lo compartió.',
    ),
    siguePorTeam: traducir(
      'Le sacaste el acceso directo, pero lo sigue viendo por un team. Sacalo del team o sacá el recap del team.',
    ),
    idDeEmails: 'qv-recap-share-emails',
  },
} as const;
