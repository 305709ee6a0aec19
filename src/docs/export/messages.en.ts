export default {
  'Preparando el ZIP…': 'Preparing the ZIP…',
  'El ZIP salió incompleto. Falta: {{nombres}}': 'The ZIP is incomplete. Missing: {{nombres}}',
  'No se pudo exportar el ZIP.': 'The ZIP couldn’t be exported.',
};
