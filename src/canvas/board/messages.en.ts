export default {
  'Menú del canvas': 'Canvas menu',
  'Exportar .excalidraw': 'Export .excalidraw',
  'Desbloquear todo': 'Unlock all',
  'No se pudo exportar el canvas.': "The canvas couldn't be exported.",
  'No hay nada bloqueado.': 'Nothing is locked.',
  'Se desbloqueó todo.': 'Everything was unlocked.',
  'En el canvas se sueltan diagramas .drawio, .mmd y .excalidraw.':
    'Drop .drawio, .mmd and .excalidraw diagrams on the canvas.',
  'Ese .xml no parece un diagrama de draw.io.': "That .xml doesn't look like a draw.io diagram.",
  'No se encontró nada para importar.': 'Nothing was found to import.',
  'Importado: 1 elemento desde {{archivo}}': 'Imported: 1 element from {{archivo}}',
  'Importado: {{n}} elementos desde {{archivo}}': 'Imported: {{n}} elements from {{archivo}}',
  'Quedó 1 imagen sin insertar, porque se cerró el canvas.':
    '1 image was left out because the canvas was closed.',
  'Quedaron {{n}} imágenes sin insertar, porque se cerró el canvas.':
    '{{n}} images were left out because the canvas was closed.',
  'Quedó 1 imagen sin pegar: su página no deja copiarla así. Copiala sola.':
    "1 image wasn't pasted: its page doesn't let it be copied like this. Copy it alone.",
  'Quedaron {{n}} imágenes sin pegar: su página no deja copiarlas así. Copialas de a una.':
    "{{n}} images weren't pasted: their page doesn't let them be copied like this. Copy them one by one.",
  'Faltan imágenes: se exporta apenas estén.':
    'Some images are still missing: the export follows as soon as they are there.',
  'Faltan imágenes de lo que copiás. Probá de nuevo en un momento.':
    'Some images of what you copy are still missing. Try again in a moment.',
  'No se pudo importar el archivo.': "The file couldn't be imported.",
  'Mostrar el mapa': 'Show the map',
  'Ocultar el mapa': 'Hide the map',
  'Arrastrá para conectar': 'Drag to connect',
};
