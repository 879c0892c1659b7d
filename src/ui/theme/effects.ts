/*
 * Groups the shadows under `effects.shadow`, where `makeShadow` looks them up.
 */
import * as shadow from './shadow';

export default {shadow};
