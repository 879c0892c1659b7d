import {useToggle} from '#/ui/hooks/useToggle';
import {type Choice, ChoiceSheet} from '#/ui/sheets/ChoiceSheet';
import {type FadeStyle, MoreButton} from './FadingButton';

type Props = {
  choices: readonly Choice[];
  title?: string;
  fadeStyle: FadeStyle;
  testID?: string;
  /** Whether the menu is already open when the header first appears. */
  shouldOpenInstantly?: boolean;
};

/** The "More" button of a page's header and the list of actions that it opens. */
export function HeaderMenu({choices, title, shouldOpenInstantly, ...button}: Props) {
  const [isOpen, , open, close] = useToggle(shouldOpenInstantly);
  return (
    <>
      <MoreButton {...button} onPress={open} />
      <ChoiceSheet title={title} choices={choices} isVisible={isOpen} onClose={close} />
    </>
  );
}
