export default {
  Días: 'Days',
  Semanas: 'Weeks',
  Meses: 'Months',
  '1 día': '1 day',
  '{{n}} días': '{{n}} days',
  Alguien: 'Someone',

  // Rows
  Renombrar: 'Rename',
  Abrir: 'Open',
  'Agregar una tarea acá': 'Add a task here',
  'Ver sólo esto': 'See only this',
  'Volver a ver todo': 'See everything again',
  'Sin fecha: tienen fila, pero el carril vacío': 'No date: they have a row, but an empty lane',
  'Título de la tarea nueva…': 'Title of the new task…',
  'Nadie declaró quién la hace: se dedujo de la única persona relacionada':
    'Nobody said who does it: it was inferred from the only person linked',
  'Nadie lo declaró: se dedujo de la única persona relacionada':
    'Nobody said so: it was inferred from the only person linked',
  'No hay tareas en esta vista.': 'There are no tasks in this view.',

  // Tasks
  'Se confirma al cerrar el día': 'Confirmed when the day is closed',
  'Clic para cambiarlo': 'Click to change it',
  Responsable: 'Person in charge',
  Urgente: 'Urgent',
  'Todavía es provisoria: se edita en la nota del día':
    "Still provisional: it is edited in the day's note",
  'Editar la tarea': 'Edit the task',
  'Ponerle un proyecto': 'Give it a project',
  'Asignar a alguien': 'Assign to somebody',
  'Estado de la tarea': 'Task status',
  'en curso hace {{t}}': 'in progress for {{t}}',
  'esperando hace {{t}}': 'waiting for {{t}}',
  'atrasada {{t}}': '{{t}} late',

  // Dragging
  'Soltá para moverla acá': 'Drop to move it here',
  'Arrastrala sobre otra fila': 'Drag it over another row',
  'Escape cancela': 'Escape cancels',

  // Around the lanes
  'Arrastrá para ensanchar la columna · doble clic vuelve al ancho de fábrica':
    'Drag to widen the column · double click goes back to the original width',
  'sin fecha': 'no date',
  'Tienen fila igual: arrastrá sobre su carril vacío para ponerles la barra':
    'They have a row all the same: drag over their empty lane to draw their bar',
  'Hechas y canceladas': 'Done and canceled',
  'Hay trabajo cerrado a la vista. Destildalo y se van las hechas y las canceladas de una; los dos botones de arriba las traen por separado. Se prende solo al mirar una fila sola.':
    'Closed work is in view. Untick it and both done and canceled go at once; the two buttons above bring them separately. It turns on by itself when you look at a single row.',
  'Una pantalla para atrás': 'One screen back',
  'Una pantalla para adelante': 'One screen forward',
  'Ir a hoy': 'Go to today',
  Escala: 'Scale',
  'Cómo se parte cada fila por dentro': 'How each row is split inside',
  'Adentro de cada': 'Inside each',
  'Adentro de cada fila': 'Inside each row',
  'Ver una sola fila': 'See a single row',
  'Todos los proyectos': 'All projects',
  'Todas las personas': 'All people',
  'Todas las organizaciones': 'All organizations',
  'Todas las etiquetas': 'All tags',
};
