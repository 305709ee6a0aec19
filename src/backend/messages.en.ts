export default {
  'La operación tardó más de {{segundos}}s y se canceló. Probá de nuevo.':
    'This took more than {{segundos}}s and was cancelled. Please try again.',
  'Sesión no encontrada': 'Session not found',
  'Error de red': 'Network error',
};
