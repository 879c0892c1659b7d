import type {Pictures} from './pictures';
import type {Player} from './players';

const DIVISIONS = ['Bronze', 'Silver', 'Gold', 'Diamond', 'Master'];

/** Returns the player's league division in each game, which depends on their skill level. */
export const getLeagues = ({games}: Player, pictures: Pictures) =>
  Object.entries(games).map(([game, {region, skill_level}]) => {
    const name = DIVISIONS[Math.floor((skill_level - 1) / 2)] ?? 'Bronze';
    return {
      game,
      region,
      placement: {
        division_type: name.toLowerCase(),
        division_name: name,
        tier_name: `${name} ${skill_level % 2 ? 'II' : 'I'}`,
        division_assets: {image: pictures.getCrestUrl({id: `league-${name}`})},
      },
    };
  });
