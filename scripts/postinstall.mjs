/*
 * Runs one step when loaded, using the function that install.mjs exports.
 */
import {saveInstallationMarker} from './install.mjs';

saveInstallationMarker();
