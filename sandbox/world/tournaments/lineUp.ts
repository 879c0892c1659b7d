export interface LineUp {
  leader: string;
  roster: string[];
  substitutes: string[];
  coaches: string[];
}

export const playersOf = ({roster, substitutes, coaches}: LineUp) => [
  ...roster,
  ...substitutes,
  ...coaches,
];
