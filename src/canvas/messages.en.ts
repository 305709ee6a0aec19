/**
 * Gives the English wording for the Spanish texts about canvases, with the Spanish sentence itself
 * as the key: loading and missing boards first, then the list, then what is done with the entries.
 * A key has to stay exactly as the interface writes it, down to the single character `…`. The
 * placeholder `{{n}}` has to appear under the same name on both sides. Spanish uses `canvas` for
 * one and for many, so each English text has to choose between canvas and canvases.
 */
export default {
  'Cargando canvas…': 'Loading canvas…',
  'Ese canvas ya no existe, o no podés verlo acá.':
    "That canvas doesn't exist any more, or you can't see it here.",
  'No pudimos abrir este canvas': "We couldn't open this canvas",
  'Duplicar canvas': 'Duplicate canvas',
  'Este canvas ya no está: lo eliminaron, o ya no lo comparten con vos. Si vuelve, aparece con lo que dibujaste.':
    'This canvas is gone: it was deleted, or is no longer shared with you. If it comes back, it has what you drew.',

  // The list
  'Volver al listado': 'Back to the list',
  'Nuevo canvas': 'New canvas',
  'Nuevo canvas…': 'New canvas…',
  'Buscar canvas…': 'Search canvases…',
  'Opciones del canvas': 'Canvas options',
  'No se pudieron leer los canvas.': "The canvases couldn't be read.",
  'No se encontraron canvas con ese término.': 'No canvases match that term.',
  'Sin canvas': 'No canvases',
  'Sin canvas todavía': 'No canvases yet',
  'Creá uno con el botón +': 'Create one with the + button',
  'Seleccioná un canvas': 'Select a canvas',
  'Elegí un canvas de la lista para empezar a editarlo.':
    'Choose a canvas from the list to start editing it.',

  // What is done with them
  '¿Eliminar canvas?': 'Delete canvas?',
  'Se moverán a la papelera. Podés restaurarlos después.':
    'They will be moved to the trash. You can restore them later.',
  '{{n}} canvas seleccionados': '{{n}} canvases selected',
  'No se pudo crear el canvas.': "The canvas couldn't be created.",
  'No se pudo duplicar el canvas.': "The canvas couldn't be duplicated.",
  'Elegí un canvas de la lista para verlo.': 'Choose a canvas from the list to see it.',
};
