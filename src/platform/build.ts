/** The web application's version, as it stands in error rows, reports and registrations. */
export const WEB_VERSION = '1.4.33';

declare const __BUILD_ID__: string;

/** When this bundle was built, in milliseconds as text; "/version.json" of the same build says the same. */
export const BUILD_ID = __BUILD_ID__;
