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
  '/baja',
  '/voto',
  '/share/',
  '/a/',
  '/oauth/',
  '/probar-alta',
];
