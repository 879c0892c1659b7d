import {useToggle} from '#/ui/hooks/useToggle';
import {type Choice, ChoiceSheet} from '#/ui/sheets/ChoiceSheet';
import {type FadeStyle, MoreButton} from './FadingButton';

type Props = {
  choices: readonly Choice[];
  title?: string;
  fadeStyle: FadeStyle;
  testID?: string;
  /** The choices are there as the view appears. */
  shouldOpenInstantly?: boolean;
};

/** The "more" button of an entity's header, and the choices that it opens. */
export function HeaderMenu({choices, title, shouldOpenInstantly, ...button}: Props) {
  const [isOpen, , open, close] = useToggle(shouldOpenInstantly);
  return (
    <>
      <MoreButton {...button} onPress={open} />
      <ChoiceSheet title={title} choices={choices} isVisible={isOpen} onClose={close} />
    </>
  );
}
