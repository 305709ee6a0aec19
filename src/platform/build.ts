/** The web application's version, as it stands in error rows, reports and registrations. */
export const WEB_VERSION = '1.4.33';
