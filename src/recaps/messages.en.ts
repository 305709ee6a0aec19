export default {
  // Summaries
  'La IA no devolvió un resumen': 'The AI returned no summary',
  'Error al generar el resumen': 'The summary could not be written',
  'El resumen no llegó a guardarse. Probá generarlo de nuevo.':
    'The summary was never stored. Try writing it again.',

  'Generar resumen con IA': 'Write the summary with AI',
  'Análisis de contenido': 'Analysis of the content',
  palabras: 'words',
  'Extensión del resumen': 'Length of the summary',
  Automática: 'Automatic',
  'Según cuánto se habló': 'By how much was said',
  Breve: 'Brief',
  'Lo esencial': 'The essentials',
  Media: 'Medium',
  'Una o dos páginas': 'One page or two',
  Completa: 'Full',
  'Sin dejar nada afuera': 'Nothing left out',
  Recomendada: 'Recommended',
  Estilo: 'Style',
  'Instrucciones adicionales': 'Additional instructions',
  'Lo que escribas acá manda sobre el estilo y la extensión elegidos.':
    'What you write here counts for more than the style and length you chose.',
  'Ej: Enfocate en las decisiones técnicas. Incluí los nombres de los sistemas mencionados…':
    'E.g.: Focus on the technical decisions. Include the names of the systems that were mentioned…',

  // Styles of summaries
  Automático: 'Automatic',
  'La estructura que mejor le quede a la reunión.': 'Whatever structure suits the meeting best.',
  Estructurado: 'Structured',
  'Por temas, con decisiones, tareas y preguntas abiertas.':
    'By subject, with decisions, tasks and open questions.',
  Narrativo: 'Narrative',
  'Lo que pasó, contado en prosa y en orden.': 'What happened, told in prose and in order.',
  Ejecutivo: 'Executive',
  'Decisiones, riesgos y próximos pasos. Para leer apurado.':
    'Decisions, risks and next steps. For somebody in a hurry.',
  Tareas: 'Tasks',
  'Sobre todo qué hay que hacer, quién y para cuándo.':
    'Mainly what there is to do, who does it and by when.',
  Daily: 'Daily',
  'Por persona: qué hizo, qué va a hacer y qué la frena.':
    'By person: what they did, what they will do and what holds them up.',
  Entrevista: 'Interview',
  'Preguntas y respuestas por tema, con citas.': 'Questions and answers by subject, with quotes.',
  Legal: 'Legal',
  'Hechos, posturas, acuerdos y obligaciones con fecha.':
    'Facts, positions, agreements and obligations with their dates.',
  Clase: 'Lecture',
  'El hilo de lo expuesto: ideas, razones, ejemplos y referencias.':
    'The line of the talk: ideas, reasons, examples and references.',
  'Diario personal': 'Journal',
  'En primera persona: qué pasó y qué queda.': 'In the first person: what happened and what stays.',
  Prédica: 'Sermon',
  'El mensaje, los pasajes en que se apoya y qué propone.':
    'The message, the passages it rests on and what it proposes.',
  Ensayo: 'Rehearsal',
  'Qué se ensayó, qué salió bien y qué hay que corregir.':
    'What was rehearsed, what went well and what to correct.',
  'Consulta clínica': 'Clinical visit',
  'Subjetivo, objetivo, evaluación y plan.': 'Subjective, objective, assessment and plan.',
  'Plantilla propia de este workspace.': "This workspace's own template.",
  'Nuevo estilo': 'New style',
  'Escribí tu propia estructura de resumen.': 'Write your own structure for summaries.',
  'Editar plantilla': 'Edit template',
  'Eliminar plantilla': 'Delete template',
  'No se pudo guardar el estilo de resumen.': 'The summary style could not be saved.',
  'Nuevo estilo de resumen': 'New summary style',
  'Editar estilo de resumen': 'Edit summary style',
  'Guardar estilo': 'Save style',
  'Nombre — ej: Minuta de directorio': 'Name — e.g.: Minutes of the board',

  // An open recap
  'Cargando el recap…': 'Loading the recap…',
};
