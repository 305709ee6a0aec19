export default {
  'Tus workspaces': 'Your workspaces',
  'Cargando miembros…': 'Loading members…',
  'No pudimos leer los miembros.': "We couldn't read the members.",
  '1 miembro': '1 member',
  '{{n}} miembros': '{{n}} members',
  Propietario: 'Owner',
  Administrador: 'Administrator',
  'Puede editar': 'Can edit',
  Lector: 'Reader',
};
