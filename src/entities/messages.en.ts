export default {
  Persona: 'Person',
  Organización: 'Organization',
  Proyecto: 'Project',
  Tema: 'Theme',
  Etiqueta: 'Tag',

  '{{n}} recap': '{{n}} recap',
  '{{n}} recaps': '{{n}} recaps',
  '{{n}} tarea': '{{n}} task',
  '{{n}} tareas': '{{n}} tasks',
  '{{n}} doc': '{{n}} doc',
  '{{n}} docs': '{{n}} docs',

  'Crear ficha': 'Create page',
  'Abrir ficha': 'Open page',
  'Todavía no tiene ficha en el Atlas.': 'It has no page in the Atlas yet.',
  'Sin actividad todavía': 'No activity yet',
  'No se pudo crear la ficha. Probá de nuevo.': 'The page could not be created. Try again.',
  'También se abre con ⌘ + clic en el nombre.': 'It also opens with ⌘ + click on the name.',
};
