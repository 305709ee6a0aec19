/** What is the same for everybody with its link, signed in or not. */
export const PARA_CUALQUIERA = ['/baja', '/voto', '/share/', '/a/'];

/** Pages that a visitor may see without an account; the terms gate never covers them. */
export const RUTAS_SIN_PUERTA = [
  '/login',
  '/terms',
  '/privacy',
  '/signup',
  '/confirm-email',
  '/auth/',
  '/notion-callback',
  '/eliminar-cuenta',
  '/oauth/',
  '/probar-alta',
  ...PARA_CUALQUIERA,
];
