import {noteInstalled} from './install.mjs';

noteInstalled();
