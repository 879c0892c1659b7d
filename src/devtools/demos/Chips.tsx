/*
 * Shows the same five chips in four sections, which differ only in the extra props that they add.
 * Each section has a function that gets a chip and returns those props, and the functions build on
 * each other: slots add to the press handler, and the second slot adds to both. Presses answer
 * with a native alert that names the chip.
 */
import type {ComponentProps} from 'react';
import {ScrollView} from 'react-native';
import {selectCurrentUserAvatar} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {showNativeAlert} from '#/platform/nativeAlert';
import Chip from '#/ui/controls/Chip';
import {alertIcons, defaultAvatar, navigationIcons} from '#/ui/media/systemIcons';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';
import {Section} from '../Section';

type ChipProps = ComponentProps<typeof Chip>;

const Row = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  justify-content: center;
  gap: ${sizing(2)}px;
`;

/**
 * The label is also the React key and part of the alert texts, so labels must be unique.
 */
const CHIPS: ChipProps[] = [
  {label: 'Default'},
  {label: 'Dragged', variant: 'dragged'},
  {label: 'Active', variant: 'active'},
  {label: 'Error', variant: 'error'},
  {label: 'Disabled', disabled: true},
];

const alert = (title: string) =>
  showNativeAlert({title, text: '', button: 'OK', onClose: () => {}});

const getPressProps = ({label}: ChipProps) => ({
  onPress: () => alert(`You pressed on ${label} chip`),
});
/**
 * Adds an interactive slot with its own handler, so its alert differs from the one for the chip
 * itself.
 */
const getSlotProps = (chip: ChipProps) => ({
  ...getPressProps(chip),
  interactiveSlotIcon: alertIcons.circle_cross_filled,
  interactiveSlotLabel: `Slot of ${chip.label}`,
  onInteractiveSlotPress: () => alert(`You pressed on interactive slot of ${chip.label} chip`),
});

export default function Chips() {
  const avatar = useAppSelector(selectCurrentUserAvatar);
  // Defined inside the component because it needs the user's avatar from the store.
  const getTwoSlotsProps = (chip: ChipProps) => {
    // Two of the five chips show a picture and the others an icon. 'Error' gets the avatar, or the
    // default one if the user has none, while 'Active' gets the notifications icon.
    const hasPicture = chip.variant === 'dragged' || chip.variant === 'error';
    const picture = {
      nonInteractiveSlotIcon: avatar ? {uri: avatar} : defaultAvatar,
      forceRoundNonInteractiveSlot: true,
      useOwnNonInteractiveIconColor: true,
    };
    const icon = {nonInteractiveSlotIcon: navigationIcons.notificationsfilled};
    return {...getSlotProps(chip), ...(hasPicture ? picture : icon)};
  };
  // Extra props are spread after the chip's own, so they would win if both set the same prop. The
  // first section adds none.
  const sections = [
    {caption: 'Chips', getExtraProps: () => ({})},
    {caption: 'Chips with onPress', getExtraProps: getPressProps},
    {caption: 'Chips with slots (interactive slot is can be pressed)', getExtraProps: getSlotProps},
    {
      caption: 'Chips with two slots (interactive slot is can be pressed)',
      getExtraProps: getTwoSlotsProps,
    },
  ];
  return (
    <ScrollView>
      {sections.map(({caption, getExtraProps}) => (
        <Section key={caption} caption={caption}>
          <Row>
            {CHIPS.map(chip => (
              <Chip key={chip.label} {...chip} {...getExtraProps(chip)} />
            ))}
          </Row>
        </Section>
      ))}
    </ScrollView>
  );
}
