/**
 * Holds a line-up and flattens its player lists, without adding `leader` separately.
 */
export interface LineUp {
  leader: string;
  roster: string[];
  substitutes: string[];
  coaches: string[];
}

export const getLineUpPlayerIds = ({roster, substitutes, coaches}: LineUp) => [
  ...roster,
  ...substitutes,
  ...coaches,
];
