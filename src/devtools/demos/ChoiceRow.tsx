/*
 * Renders a wrapping row of buttons that acts as a controlled single choice. The parent owns
 * `chosen`, and a press only reports the option through `onChoose`, so the highlight moves once
 * the parent passes the new value back.
 */
import Button from '#/ui/buttons/Button';
import styled from '#/ui/theme/styled';
import {primary, sizing} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  justify-content: center;
`;
const Chosen = styled.View`
  border-radius: ${sizing(1)}px;
  background-color: ${primary.mediumEmphasis};
`;

type Props<Option extends string> = {
  /**
   * Each option is both the label and the React key, so the options must be unique.
   */
  options: readonly Option[];
  /**
   * If this equals none of the options, no button is highlighted.
   */
  chosen: Option;
  /** Disables all options. */
  disabled?: boolean;
  onChoose: (option: Option) => void;
};

/** Shows one button per option. The selected option is highlighted and can't be pressed. */
export function ChoiceRow<Option extends string>({
  options,
  chosen,
  disabled,
  onChoose,
}: Props<Option>) {
  return (
    <Row>
      {options.map(option =>
        option === chosen ? (
          <Chosen key={option}>
            <Button>{option}</Button>
          </Chosen>
        ) : (
          <Button
            key={option}
            color="alternative"
            disabled={disabled}
            onPress={() => onChoose(option)}
          >
            {option}
          </Button>
        ),
      )}
    </Row>
  );
}
