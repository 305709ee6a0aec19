export default {
  'No se pudieron leer los proyectos.': "The projects couldn't be read.",
  'Suelto ({{n}})': 'Unfiled ({{n}})',
  'Esa watchlist ya no está': 'That watchlist is no longer there',
  'La semana de todo el equipo, por proyecto': 'The whole team’s week, by project',
  'esta semana': 'this week',
  'Tu semana por proyecto': 'Your week by project',
  'Todavía no hay proyectos': 'No projects yet',
  'Se crean en el Atlas.': 'They are created in the Atlas.',
  'Ir al Atlas': 'Go to the Atlas',
  'Abandonado ({{n}})': 'Abandoned ({{n}})',
  Watchlists: 'Watchlists',
  'Nueva watchlist': 'New watchlist',
  'Editar watchlist': 'Edit watchlist',
  'Lo que seguís como una sola cosa: sus tareas, reuniones y tiempo, juntos.':
    'What you follow as one thing: its tasks, meetings and time, together.',
  'Quitar de esta watchlist': 'Take it off this watchlist',
  'No se pudo guardar la watchlist.': 'The watchlist couldn’t be saved.',
  'Esa watchlist no sigue ningún proyecto al que moverlo.':
    'That watchlist follows no project to move it to.',
  'Eliminar watchlist': 'Delete watchlist',
  'Lo que sigue queda como está: sólo dejás de verlo junto.':
    'What it follows stays as it is: you only stop seeing it together.',
  'No se pudo eliminar la watchlist.': 'The watchlist couldn’t be deleted.',
};
