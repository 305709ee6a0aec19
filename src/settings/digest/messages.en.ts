export default {
  'equipo@ejemplo.com': 'team@example.com',
  'Le preguntamos por mail si los quiere. Hasta que diga que sí no le llegan.':
    'We asked by email whether they want them. Until they say yes, none are sent.',
  'Quien lee este mail pidió no recibirlos.': 'Whoever reads this address asked not to get them.',
  Narrativo: 'Narrative',
  'Cuenta qué pasó en el período, en prosa y con hilo temporal.':
    'Tells what happened in the period, in prose and in the order of time.',
  Ejecutivo: 'Executive',
  'Titulares, decisiones y riesgos. Para leer en dos minutos.':
    'Headlines, decisions and risks. A two-minute read.',
  'Por proyecto': 'By project',
  'Agrupado por proyecto o cliente, con estado y próximos pasos.':
    'Grouped by project or client, with status and next steps.',
  'Estructura del digest': 'Structure of the digest',
  'Nueva estructura': 'New structure',
  'Nueva estructura de digest': 'New structure of digests',
  'Editar estructura': 'Edit structure',
  'Guardar estructura': 'Save structure',
  'Nombre — ej: Reporte para el board': 'Name — e.g.: Report for the board',
  '# [Período]': '# [Period]',
  '## Lo que importa\n[3-4 líneas: lo que un lector apurado necesita saber y nada más]':
    '## What matters\n[3-4 lines: what a reader in a hurry needs to know, and no more]',
  '## Avances\n- [Proyecto o frente] — [qué se movió, con el dato concreto]':
    '## Progress\n- [Project or front] — [what moved, with the figures]',
  '## Decisiones tomadas\n- [Qué se decidió] — [por qué, y quién queda a cargo]':
    '## Decisions\n- [What was decided] — [why, and who sees to it]',
  '## Trabado\n- [Qué está frenado] — [qué hace falta para destrabarlo]':
    '## Blocked\n- [What is held up] — [what it needs to go on]',
  '## Próximo período\n- [Qué viene] — [para cuándo]':
    '## Next period\n- [What is coming] — [by when]',
  'La estructura define la forma; esto ajusta el foco. Se guarda con el botón Guardar.':
    'The structure sets the form; this sets the focus. The Save button keeps it.',
  'Ej: Enfocate en temas de producto y tecnología. Incluí siempre una sección de OKRs del trimestre…':
    "E.g.: Focus on product and technology. Always include a section on the quarter's OKRs…",

  'Digest automático por email': 'Automatic digest by email',
  'Activar envío automático': 'Send it automatically',
  'Mail extra (opcional)': 'Another email (optional)',
  'Los digests automáticos también le llegan a este mail, además del de tu cuenta.':
    "Automatic digests also go to this address, besides your account's.",
  'Ese mail no es válido. Revisalo y guardá de nuevo.':
    "That email isn't valid. Check it and save again.",
  'Horario de envío (hora local, c/30 min)': 'Time of sending (local time, every 30 min)',
  'Avanzado (por día)': 'Advanced (by day)',
  'Tipo de digest': 'Kind of digest',
  'No enviar los fines de semana': "Don't send at weekends",
  '📧 Se enviará a:': '📧 It will go to:',
  'Los días sin tipo configurado no reciben digest.': 'Days without a kind get no digest.',
  'los lunes': 'on Mondays',
  'los martes': 'on Tuesdays',
  'los miércoles': 'on Wednesdays',
  'los jueves': 'on Thursdays',
  'los viernes': 'on Fridays',
  'los sábados': 'on Saturdays',
  'los domingos': 'on Sundays',
};
