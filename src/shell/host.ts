import { installDesktopStandIn } from '../platform/desktopStandIn';

// Stands before every module that asks where the page runs.
installDesktopStandIn();
