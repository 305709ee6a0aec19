export default {
  'EMPEZÁ ACÁ': 'START HERE',
  'Convertí tus reuniones en conocimiento': 'Turn your meetings into knowledge',
  'Grabá un recap y la IA te da el resumen, los puntos clave y las tareas. Nunca más tomes notas a mano ni te olvides de lo que se dijo.':
    'Record a recap and AI gives you the summary, the key points and the tasks. Never take notes by hand again, or forget what was said.',
  'Grabar mi primer recap': 'Record my first recap',
  IA: 'AI',
  'Editá con IA sin salir del documento': 'Edit with AI without leaving the document',
  'Seleccioná texto para resumir, reescribir, traducir o cambiar el tono. La barra de IA aparece al seleccionar.':
    'Select text to summarize, rewrite or translate it, or to change its tone. The AI bar appears when you select.',
  DESCUBRÍ: 'DISCOVER',
  'Ordená ideas en un Canvas visual': 'Organize ideas on a visual canvas',
  'Un lienzo infinito para mapear proyectos, conectar ideas y pensar en grande. Perfecto para lluvia de ideas.':
    'An infinite canvas to map projects, connect ideas and think big. Perfect for brainstorming.',
  'Abrir Canvas': 'Open Canvas',
  'Atlas conecta todo tu conocimiento': 'Atlas connects all your knowledge',
  'Personas, proyectos y temas se enlazan solos entre recaps y documentos. Descubrí relaciones que no sabías que existían.':
    'People, projects and topics link themselves across recaps and documents. Discover connections you did not know were there.',
  'Explorar Atlas': 'Explore Atlas',
  TIP: 'TIP',
  'Escribí “/” para el menú de comandos': 'Type “/” for the command menu',
  'Encabezados, listas, tablas, bloques de IA y más — todo desde el teclado. La forma más rápida de dar formato.':
    'Headings, lists, tables, AI blocks and more, all from the keyboard. The fastest way to format.',
  Buenísimo: 'Great',
};
