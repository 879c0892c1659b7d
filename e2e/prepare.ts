import {findBrowser} from '../scripts/browser.mjs';
import {exportAppIfChanged} from '../scripts/exportApp';

/** Runs once before all tests. Their processes inherit the environment variable set here. */
export default function prepare(): void {
  process.env.CHROMIUM = findBrowser();
  exportAppIfChanged();
}
