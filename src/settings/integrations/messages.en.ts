/**
 * Gives the English wording for the sync settings, with the Spanish text itself as the key. A key
 * has to equal what the code passes to be translated, down to accents, dashes and the single
 * character “…”, so rewording the Spanish on one side alone breaks the pair. Names in double
 * braces are filled in at run time and must stay the same in both languages: with n as 1, “{{n}}
 * conflicto(s)” reads “1 conflict(s)”. Texts that begin with a dash continue a label shown before
 * them. Some keys are failure texts, such as the one useNotionImport gives when connecting fails.
 */
export default {
  Navegador: 'Browser',
  'Guardá cualquier página en este workspace desde la barra de Chrome: se limpia, se resume y se archiva sola.':
    'Save any page to this workspace from Chrome’s toolbar: it is cleaned, summed up and filed by itself.',
  Integraciones: 'Integrations',
  'Sincronización de herramientas': 'Tool sync',
  'Volver a conectar': 'Connect again',
  Desconectar: 'Disconnect',
  'requiere reconexión': 'needs to be connected again',
  'Los cambios de Jira llegan cada 2 minutos (el aviso al instante no está activo para este sitio).':
    'Changes in Jira arrive every 2 minutes (instant notices aren’t on for this site).',
  'Buscar lista…': 'Search lists…',
  Estados: 'Statuses',
  '{{n}} editado(s)': '{{n}} edited',
  editado: 'edited',
  restablecer: 'reset',
  'Los estados aparecen después de la próxima sincronización.':
    'The statuses appear after the next sync.',
  'Por defecto cada estado va a Quorvanelle según su categoría. Cambialo sólo si tu flujo lo necesita.':
    'By default each status goes to Quorvanelle by its category. Change it only if your workflow needs it.',
  'Qué es «{{nombre}}» en Quorvanelle': 'What “{{nombre}}” is in Quorvanelle',
  'Automático: {{estado}}': 'Automatic: {{estado}}',
  'Dirección de sincronización': 'Sync direction',
  Ambas: 'Both',
  Traer: 'Bring in',
  'Qué issues vienen': 'Which issues come',
  'Trae todos los issues abiertos del proyecto (y los cerrados en los últimos 30 días).':
    'Brings all open issues of the project (and those closed in the last 30 days).',
  Mías: 'Mine',
  'Trae sólo los issues asignados a vos. Lo que ya se trajo se sigue aunque cambie de responsable.':
    'Brings only the issues assigned to you. What has come already is followed even if somebody else takes it over.',
  'Por defecto al crear': 'Default for new ones',
  'Jira pide campos que Quorvanelle no completa al crear ({{campos}}): las tasks nuevas no van a poder subir a este proyecto.':
    'Jira asks for fields that Quorvanelle doesn’t fill in ({{campos}}): new tasks won’t be able to go to this project.',
  '{{n}} task(s) no se pudieron sincronizar: el detalle aparece al sincronizar.':
    '{{n}} task(s) couldn’t be synced: syncing shows the details.',
  'Sincronizar ahora': 'Sync now',
  'Esperando…': 'Waiting…',
  'Sincronizado · ↓{{bajadas}} ↑{{subidas}}': 'Synced · ↓{{bajadas}} ↑{{subidas}}',
  '{{n}} conflicto(s)': '{{n}} conflict(s)',
  'No se pudieron enviar {{n}} cambio(s) a ClickUp: {{detalle}}':
    '{{n}} change(s) couldn’t be sent to ClickUp: {{detalle}}',
  'No se pudieron sincronizar {{n}} cambio(s) con Jira: {{detalle}}':
    '{{n}} change(s) couldn’t be synced with Jira: {{detalle}}',
  'Sincronización con ClickUp': 'ClickUp sync',
  'Sincronización bidireccional de tareas: tus listas de ClickUp y tus tasks se mantienen en sync.':
    'Two-way task sync: your ClickUp lists and your tasks stay in step.',
  'Conectar con ClickUp': 'Connect to ClickUp',
  '+ Conectar otra cuenta de ClickUp': '+ Connect another ClickUp account',
  'Se abre una ventana de ClickUp para autorizar. Después elegís qué Listas sincronizar y en qué dirección.':
    'A ClickUp window opens for you to authorize it. Then you choose which Lists to sync, and in which direction.',
  'Elegí qué Listas sincronizar': 'Choose which Lists to sync',
  'No se encontraron listas.': 'No lists were found.',
  '— cambios de ClickUp y de Quorvanelle se copian entre sí.':
    '— changes in ClickUp and in Quorvanelle are copied both ways.',
  '— solo importás las tareas de ClickUp a Quorvanelle.':
    '— you only bring the tasks of ClickUp into Quorvanelle.',
  '★ Por defecto al crear': '★ Default for new ones',
  '— la Lista adonde van las tareas nuevas de Quorvanelle que no tengan otra elegida (una sola, entre ClickUp y Jira).':
    '— the List that takes new tasks of Quorvanelle for which no other was chosen (a single one across ClickUp and Jira).',
  'Sincronizar esta lista': 'Sync this list',
  'Dejar de sincronizar esta lista': 'Stop syncing this list',
  'Sincronización en ambos sentidos: los cambios de ClickUp y de Quorvanelle se copian entre sí.':
    'Sync both ways: changes in ClickUp and in Quorvanelle are copied to each other.',
  'Solo traer (solo lectura): las tareas de esta lista de ClickUp aparecen en Quorvanelle como solo lectura; no las podés editar acá.':
    'Bring in only (read-only): the tasks of this ClickUp list appear in Quorvanelle as read-only; you can’t edit them here.',
  'Mandar acá las tareas nuevas de Quorvanelle que no tengan otra Lista elegida':
    'Send new tasks of Quorvanelle here when no other List was chosen',
  'Acá van las tareas nuevas · clic para quitarla (ninguna por defecto)':
    'New tasks go here · click to stop that (no default)',
  'Sincronización con Jira': 'Jira sync',
  'Sincronización bidireccional de tareas: los issues de tus proyectos de Jira y tus tasks se mantienen en sync.':
    'Two-way task sync: the issues of your Jira projects and your tasks stay in step.',
  'Conectar con Jira': 'Connect to Jira',
  '+ Conectar otro sitio de Jira': '+ Connect another Jira site',
  'Se abre una ventana de Atlassian para autorizar. Después elegís qué proyectos sincronizar y en qué dirección. Los proyectos y las épicas se crean en Jira; acá aparecen como proyectos del Atlas.':
    'An Atlassian window opens for you to authorize it. Then you choose which projects to sync, and in which direction. Projects and epics are made in Jira; here they appear as projects of the Atlas.',
  'Elegí qué proyectos sincronizar': 'Choose which projects to sync',
  'No se encontraron proyectos.': 'No projects were found.',
  'Cargando proyectos de Jira…': 'Loading Jira projects…',
  '— cambios de Jira y de Quorvanelle se copian entre sí.':
    '— changes in Jira and in Quorvanelle are copied both ways.',
  '— solo importás los issues de Jira a Quorvanelle.':
    '— you only bring the issues of Jira into Quorvanelle.',
  'Todas / Mías': 'All / Mine',
  '— todos los issues del proyecto, o sólo los asignados a vos.':
    '— all issues of the project, or only those assigned to you.',
  '— el proyecto adonde van las tareas nuevas de Quorvanelle que no tengan otro elegido (uno solo, entre Jira y ClickUp).':
    '— the project that takes new tasks of Quorvanelle for which no other was chosen (a single one across Jira and ClickUp).',
  'Sincronizar este proyecto': 'Sync this project',
  'Dejar de sincronizar este proyecto': 'Stop syncing this project',
  'Sincronización en ambos sentidos: los cambios de Jira y de Quorvanelle se copian entre sí.':
    'Sync both ways: changes in Jira and in Quorvanelle are copied to each other.',
  'Solo traer (solo lectura): los issues de este proyecto aparecen en Quorvanelle como solo lectura; no los podés editar acá.':
    'Bring in only (read-only): the issues of this project appear in Quorvanelle as read-only; you can’t edit them here.',
  'Mandar acá las tareas nuevas de Quorvanelle que no tengan otro proyecto elegido':
    'Send new tasks of Quorvanelle here when no other project was chosen',
  'Acá van las tareas nuevas · clic para quitarlo (ninguno por defecto)':
    'New tasks go here · click to stop that (no default)',
  'No se pudo leer la conexión.': 'The connection could not be read.',
  'La integración con {{nombre}} no está configurada todavía.':
    'The integration with {{nombre}} isn’t set up yet.',
  'No se pudo iniciar la conexión': 'The connection could not be started',
  'Tenés {{n}} tablero(s) compartido(s): si entran tareas de {{nombre}}, tus invitados las van a ver, pero no editarlas con tu cuenta. Arriba de cada tablero te lo vamos a recordar.':
    'You have {{n}} shared board(s): if tasks from {{nombre}} come in, your guests will see them, but won’t edit them with your account. We’ll remind you at the top of each board.',
};
