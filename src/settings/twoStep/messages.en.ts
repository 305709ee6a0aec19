export default {
  'Verificación en dos pasos': 'Two-step verification',
  ACTIVA: 'ON',
  'Un código de tu app de autenticación además de la contraseña. Si alguien te roba la contraseña, no le alcanza.':
    'A code from your authenticator app as well as your password. Whoever steals your password still can’t get in.',
  'No se pudo cargar.': 'Could not be loaded.',
  'Cargando…': 'Loading…',
  Activar: 'Turn on',
  Desactivar: 'Turn off',
  'Generar nuevos': 'Make new ones',
  'Códigos de recuperación sin usar:': 'Unused recovery codes:',
  'Confirmá tu contraseña para generar códigos nuevos:': 'Confirm your password to make new codes:',
  'Confirmá tu contraseña para desactivar la verificación en dos pasos:':
    'Confirm your password to turn off two-step verification:',
  'No se pudo iniciar': "Couldn't start",
  'No se pudieron generar': "Couldn't make them",
  'No se pudo desactivar': "Couldn't turn it off",
  'Escaneá este código con Google Authenticator, 1Password, Authy o la que uses:':
    'Scan this code with Google Authenticator, 1Password, Authy or whichever you use:',
  'Código QR': 'QR code',
  '¿No podés escanear? Escribí la clave a mano': "Can't scan it? Type the key by hand",
  'Código de verificación': 'Verification code',
  'Guardá estos códigos de recuperación ahora': 'Save these recovery codes now',
  'Si perdés el teléfono, cada uno te deja entrar una vez. No se muestran de nuevo.':
    'If you lose your phone, each of them lets you in once. They are not shown again.',
  Copiar: 'Copy',
  'Ya los guardé': 'I have saved them',
};
