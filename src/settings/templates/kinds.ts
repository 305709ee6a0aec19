import { traducir } from '../../i18n';
import { TIPOS } from '../../items/rewrite/DocTypes';
import type { ClaseDePlantilla } from '../../items/templates';
import { ESTILOS } from '../../recaps/styles';

const CARTAS = {
  nueva: traducir('Nueva plantilla'),
  invitacion: traducir('Escribí la tuya, partiendo de un ejemplo.'),
  editar: traducir('Editar plantilla'),
  eliminar: traducir('Eliminar plantilla'),
};
const GUARDAR = traducir('Guardar plantilla');

export const PLANTILLAS_DE_RECAP: ClaseDePlantilla = {
  ...ESTILOS,
  lineas: 18,
  textos: {
    ...CARTAS,
    propia: traducir('Plantilla propia de este workspace.'),
    editor: {
      nueva: traducir('Nueva plantilla de resumen'),
      editar: traducir('Editar plantilla'),
      guardar: GUARDAR,
      guardarCambios: GUARDAR,
      nombre: traducir('Nombre — ej: Minuta para el cliente'),
    },
  },
};

export const PLANTILLAS_DE_DOCUMENTO: ClaseDePlantilla = {
  ...TIPOS,
  instruccion: {
    explicacion: traducir(
      '— se precarga en el editor al elegir este tipo, y se puede editar antes de generar. Es el tono y el foco; la estructura ya está arriba.',
    ),
    ejemplo: traducir(
      'Ej: Tono ejecutivo. Enfocate en riesgos y en lo que bloquea. Nada de relato cronológico.',
    ),
  },
  textos: {
    ...CARTAS,
    propia: traducir('Tipo propio de este workspace.'),
    editor: {
      nueva: traducir('Nuevo tipo de documento'),
      editar: traducir('Editar tipo de documento'),
      guardar: GUARDAR,
      guardarCambios: GUARDAR,
      nombre: traducir('Nombre — ej: Informe para el cliente'),
    },
  },
};
