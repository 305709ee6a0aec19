import { traducir } from '../../i18n';
import type { ClaseDePlantilla, Plantilla } from '../../items/templates';
import { ownTemplates } from '../../records/ownTemplates';
import type { WorkspaceSettings } from '../../records/workspace';

const MAX_ESTRUCTURAS_PROPIAS = 2;
export const ESTRUCTURA_POR_DEFECTO = 'narrative';

const ESTRUCTURAS_DE_DIGEST: readonly Plantilla[] = [
  {
    id: ESTRUCTURA_POR_DEFECTO,
    emoji: '📖',
    label: 'Narrativo',
    description: 'Cuenta qué pasó en el período, en prosa y con hilo temporal.',
  },
  {
    id: 'executive',
    emoji: '🎯',
    label: 'Ejecutivo',
    description: 'Titulares, decisiones y riesgos. Para leer en dos minutos.',
  },
  {
    id: 'by_project',
    emoji: '🗂️',
    label: 'Por proyecto',
    description: 'Agrupado por proyecto o cliente, con estado y próximos pasos.',
  },
];

/** What a workspace's digests can be written like. */
export const plantillasDeDigest = (
  settings: Pick<WorkspaceSettings, 'report_templates'>,
): Plantilla[] => [
  ...ESTRUCTURAS_DE_DIGEST,
  ...ownTemplates(settings.report_templates, MAX_ESTRUCTURAS_PROPIAS),
];

const EJEMPLO_DE_DIGEST = [
  traducir('# [Período]'),
  traducir('## Lo que importa\n[3-4 líneas: lo que un lector apurado necesita saber y nada más]'),
  traducir('## Avances\n- [Proyecto o frente] — [qué se movió, con el dato concreto]'),
  traducir('## Decisiones tomadas\n- [Qué se decidió] — [por qué, y quién queda a cargo]'),
  traducir('## Trabado\n- [Qué está frenado] — [qué hace falta para destrabarlo]'),
  traducir('## Próximo período\n- [Qué viene] — [para cuándo]'),
].join('\n\n');

export const ESTRUCTURAS: ClaseDePlantilla = {
  maximo: MAX_ESTRUCTURAS_PROPIAS,
  prefijo: 'custom_',
  ejemplo: EJEMPLO_DE_DIGEST,
  lineas: 18,
  textos: {
    propia: traducir('Plantilla propia de este workspace.'),
    nueva: traducir('Nueva estructura'),
    invitacion: traducir('Escribí la tuya, partiendo de un ejemplo.'),
    editar: traducir('Editar plantilla'),
    eliminar: traducir('Eliminar plantilla'),
    editor: {
      nueva: traducir('Nueva estructura de digest'),
      editar: traducir('Editar estructura'),
      guardar: traducir('Guardar estructura'),
      guardarCambios: traducir('Guardar estructura'),
      nombre: traducir('Nombre — ej: Reporte para el board'),
    },
  },
};
