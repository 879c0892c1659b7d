import {findBrowser} from '../scripts/browser.mjs';
import {exportAppIfChanged} from '../scripts/exportApp';

/** Once before all tests, whose processes inherit this environment. */
export default function prepare(): void {
  process.env.CHROMIUM = findBrowser();
  exportAppIfChanged();
}
