/** Each league has a solid color and the arguments of a CSS `linear-gradient()`. */
export const bronze = {solid: '#bf7145', gradient: '180deg, #da8554 0%, #8a4823 100%'};
export const silver = {solid: '#c7d0d5', gradient: '180deg, #E2E9EC 0%, #A5B4BC 100%'};
export const gold = {solid: '#d9a441', gradient: '180deg, #EDB957 0%, #8B6723 100%'};
export const diamond = {solid: '#77beff', gradient: '180deg, #33E9F4 0%, #3F7BD7 100%'};
export const master = {solid: '#ff5500', gradient: '180deg, #FF8646 0%, #E84D00 100%'};
