export default {
  Avanzado: 'Advanced',
  'Limpiar caché del browser': 'Clear the browser’s cache',
  'Borra todos los datos guardados localmente. Los modelos de IA se tendrán que volver a descargar la próxima vez que los uses.':
    'Deletes all data that is kept locally. The AI models will have to be downloaded again the next time you use them.',
  'El audio de reuniones que todavía espera su transcripción no se toca.':
    'The sound of meetings that still waits to be transcribed is left alone.',
  'Limpiar storage': 'Clear storage',
  '¿Confirmar?': 'Confirm?',
  '✓ {{dbs}} base(s) IndexedDB y {{caches}} cache(s) del browser eliminados.':
    '✓ {{dbs}} IndexedDB database(s) and {{caches}} browser cache(s) deleted.',
  '✓ {{dbs}} base(s) IndexedDB eliminados.': '✓ {{dbs}} IndexedDB database(s) deleted.',
  'Cache de screenshots': 'Screenshot cache',
  'Las capturas de la comprensión de pantalla se guardan localmente para verlas junto al texto. Se limpian solas: más de 7 días, o cuando el total supera 500 MB (se borran las más viejas).':
    'The screenshots of screen comprehension are kept locally, to be seen beside the text. They tidy themselves: after 7 days, or when the total exceeds 500 MB (the oldest are deleted).',
  '1 captura': '1 screenshot',
  '{{n}} capturas': '{{n}} screenshots',
  'de {{max}} MB': 'of {{max}} MB',
  Recargar: 'Reload',
  Vaciar: 'Empty',
};
