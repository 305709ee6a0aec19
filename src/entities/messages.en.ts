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
};
