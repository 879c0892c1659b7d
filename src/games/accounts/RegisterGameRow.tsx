import {Icon} from '#/ui/media/Icon';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {borderRadii, space, theme} from '#/ui/theme/tokens';
import {useRegisterGameButton} from './useRegisterGameButton';

const Row = styled(ListContent)`
  padding: ${space.m};
  border-radius: ${borderRadii.s};
  background-color: ${theme.base};
`;
const Label = styled(Text)`
  text-transform: uppercase;
`;

type Props = {
  gameId: string;
  /** Links the game through this platform. Without a platform, the row opens the game's form. */
  platform?: string;
  message?: string;
  isReconnect?: boolean;
  openForm(): void;
};

/** A list row that links a game through one platform or, without a platform, opens a form. */
export function RegisterGameRow({message, ...props}: Props) {
  const {game, label, platformImage, onPress} = useRegisterGameButton(props);
  const {platform, openForm} = props;
  const childGameName = game?.parent && game.shortName;
  return (
    <Row
      leftSlot={platform && platformImage ? <Icon source={{uri: platformImage}} /> : undefined}
      middleSlot={<Label weight="bold">{platform ? (message ?? label) : childGameName}</Label>}
      rightSlot={<RowArrow />}
      onPress={platform ? onPress : () => openForm()}
    />
  );
}
