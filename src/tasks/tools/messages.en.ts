export default {
  'la conexión quedó vencida, volvé a autorizarla': 'the connection has lapsed, authorize it again',
  'no se completó la autorización': 'the authorization wasn’t completed',
  'no se pudo verificar la conexión': 'the connection could not be checked',
  'No se pudo sincronizar con {{nombre}}; se reintenta sola en unos minutos':
    'Couldn’t sync with {{nombre}}; it will be tried again in a few minutes',
  'ClickUp no aceptó el cambio de lista: {{detalle}}':
    'ClickUp didn’t accept the other list: {{detalle}}',
  'Jira no aceptó el cambio de proyecto: {{detalle}}':
    'Jira didn’t accept the other project: {{detalle}}',
  'Tu cuenta de {{nombre}} quedó conectada: las tareas que allá puedas editar ya se editan desde acá':
    'Your {{nombre}} account is connected: the tasks that you can edit there can now be edited here',
  'No se pudo conectar {{nombre}}: {{error}}': 'Couldn’t connect {{nombre}}: {{error}}',
  'No se pudo iniciar la conexión': 'The connection could not be started',
};
