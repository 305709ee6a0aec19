export default {
  'Buscar o crear': 'Search or create',
  'Buscar documentos, recaps, tareas, personas…': 'Search documents, recaps, tasks, people…',
};
