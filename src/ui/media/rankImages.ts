/*
 * Maps levels and leagues to their badges. Both records consist of getters made by
 * `createLazyImages`, so importing them loads no badge, and reading a key loads just that one. For
 * the same reason, code that goes through all values, such as `Object.values`, loads the whole
 * record.
 */
import {createLazyImages} from './assetImage';

/**
 * Keys have two digits, so a level must be padded before the lookup: 7 becomes `level_07`, while
 * 10 becomes `level_10`. There is no key beyond `level_10`.
 */
export const levelImages = createLazyImages({
  level_00: () => require('#/assets/icons/native-levels/level-00.png'),
  level_01: () => require('#/assets/icons/native-levels/level-01.png'),
  level_02: () => require('#/assets/icons/native-levels/level-02.png'),
  level_03: () => require('#/assets/icons/native-levels/level-03.png'),
  level_04: () => require('#/assets/icons/native-levels/level-04.png'),
  level_05: () => require('#/assets/icons/native-levels/level-05.png'),
  level_06: () => require('#/assets/icons/native-levels/level-06.png'),
  level_07: () => require('#/assets/icons/native-levels/level-07.png'),
  level_08: () => require('#/assets/icons/native-levels/level-08.png'),
  level_09: () => require('#/assets/icons/native-levels/level-09.png'),
  level_10: () => require('#/assets/icons/native-levels/level-10.png'),
});

/** Badges by the name of the league. `tarvos_own` and `hales_own` are two names of one league. */
export const leagueImages = createLazyImages({
  bronze: () => require('#/assets/icons/native-leagues/bronze.png'),
  silver: () => require('#/assets/icons/native-leagues/silver.png'),
  gold: () => require('#/assets/icons/native-leagues/gold.png'),
  diamond: () => require('#/assets/icons/native-leagues/diamond.png'),
  master: () => require('#/assets/icons/native-leagues/master.png'),
  unranked: () => require('#/assets/icons/native-leagues/unranked.png'),
  // From here on, the files are in the `custom` folder and have hyphens in their names where the
  // keys have underscores.
  unremarkable: () => require('#/assets/icons/native-leagues/custom/unremarkable.png'),
  notably_dangerous: () => require('#/assets/icons/native-leagues/custom/notably-dangerous.png'),
  face_melting: () => require('#/assets/icons/native-leagues/custom/face-melting.png'),
  server_clearing: () => require('#/assets/icons/native-leagues/custom/server-clearing.png'),
  tarvos_own: () => require('#/assets/icons/native-leagues/custom/tarvos-own.png'),
  // Requires the same file as `tarvos_own`, so a new picture there changes both names.
  hales_own: () => require('#/assets/icons/native-leagues/custom/tarvos-own.png'),
});
