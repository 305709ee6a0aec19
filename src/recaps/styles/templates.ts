import { traducir } from '../../i18n';
import type { ClaseDePlantilla } from '../../items/templates';
import { MAX_RECAP_TEMPLATES, RECAP_TEMPLATE_EXAMPLE } from './recapStyles';

/** The templates of summaries that a workspace writes itself. */
export const ESTILOS: ClaseDePlantilla = {
  maximo: MAX_RECAP_TEMPLATES,
  prefijo: 'custom_',
  ejemplo: RECAP_TEMPLATE_EXAMPLE,
  textos: {
    propia: traducir('Plantilla propia de este workspace.'),
    nueva: traducir('Nuevo estilo'),
    invitacion: traducir('Escribí tu propia estructura de resumen.'),
    editar: traducir('Editar plantilla'),
    eliminar: traducir('Eliminar plantilla'),
    editor: {
      nueva: traducir('Nuevo estilo de resumen'),
      editar: traducir('Editar estilo de resumen'),
      guardar: traducir('Guardar estilo'),
      nombre: traducir('Nombre — ej: Minuta de directorio'),
    },
  },
};
