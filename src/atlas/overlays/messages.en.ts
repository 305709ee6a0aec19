export default {
  'Eliminar etiqueta': 'Delete tag',
  'Va a la papelera del Atlas: desde ahí se puede restaurar.':
    'It goes to the trash of the Atlas, from where it can be restored.',
  'Crear etiqueta': 'Create tag',
  '«{{n}}» ya está en el Atlas. Tipo: {{tipo}}.':
    '“{{n}}” is in the Atlas already. Type: {{tipo}}.',
  '¿Es «{{n}}» o una nueva?': 'Is it “{{n}}” or a new one?',
  'Abrir «{{n}}»': 'Open “{{n}}”',
  'Es una nueva': 'It’s a new one',
  'Nombre de la etiqueta…': 'Name of the tag…',
  'Email del usuario (opcional) — para vincularlo': 'The user’s email (optional) — to link them',
  'Si ponés un email registrado, esta persona queda vinculada a esa cuenta (le llega la invitación para aceptar).':
    'With a registered email this person is linked to that account (they get an invitation to accept).',
  'No se pudo ordenar todo. Falta: {{nombres}}':
    'Not everything could be tidied. Missing: {{nombres}}',
  'Optimizar el Atlas': 'Tidy the Atlas',
  'Sólo se hace lo que quede tildado.': 'Only what stays ticked is done.',
  'Aplicar {{n}}': 'Apply {{n}}',
  '{{n}} de {{total}}…': '{{n}} of {{total}}…',
  'No se pudo ordenar el Atlas': 'The Atlas couldn’t be tidied',
  'El Atlas está en orden': 'The Atlas is in order',
  'No hay nada para fusionar, separar, confirmar ni borrar.':
    'There is nothing to merge, split, confirm or delete.',
  'Fusionar «{{a}}» en «{{b}}»': 'Merge “{{a}}” into “{{b}}”',
  'Separar «{{b}}» de «{{a}}»': 'Split “{{b}}” from “{{a}}”',
  'Confirmar «{{a}}»': 'Confirm “{{a}}”',
  'Borrar «{{a}}»': 'Delete “{{a}}”',
  'nombre parecido': 'similar name',
  'una es alias de la otra': 'one is an alias of the other',
  '{{n}} recaps nombran a las dos': '{{n}} recaps name both',
  'aparece en {{n}}': 'appears in {{n}}',
  'nadie la nombra hace tiempo': 'nobody has named it for a while',
};
