import {Fragment, type ReactNode} from 'react';
import styled, {themeProps} from '#/ui/theme/styled';
import {inset, premium, primary, sizing, space, stack, white} from '#/ui/theme/tokens';

const COLORS = {
  default: white.lowEmphasis(themeProps),
  complete: primary.enabled(themeProps),
  activated: primary.enabled(themeProps),
  locked: premium.enabled(themeProps),
};
type StepType = keyof typeof COLORS;

const Steps = styled.View<{$vertical: boolean}>`
  flex-direction: ${({$vertical}) => ($vertical ? 'column' : 'row')};
  align-items: ${({$vertical}) => ($vertical ? 'stretch' : 'flex-end')};
`;
const HorizontalLine = styled.View`
  flex-grow: 1;
  height: 1px;
  margin-bottom: ${sizing(2.5)}px;
`;
const VerticalLine = styled.View`
  flex-grow: 1;
  width: 1px;
  margin-start: ${sizing(2.5)}px;
`;
const Step = styled.View<{$vertical: boolean}>`
  flex-direction: ${({$vertical}) => ($vertical ? 'row-reverse' : 'column')};
  justify-content: flex-end;
  align-items: center;
`;
const Content = styled.View<{$vertical: boolean}>`
  ${({$vertical}) =>
    $vertical ? `flex-shrink: 1; padding-start: ${space.s};` : `padding: ${stack.s};`}
`;
const Box = styled.View`
  width: ${sizing(4)}px;
  height: ${sizing(4)}px;
  margin: ${inset.xs};
  border-width: 1px;
  border-radius: 1px;
`;

type Props = {
  numberOfSteps: number;
  /** The index of the current step. If it is missing, no step has been reached. */
  activeStep?: number;
  currentStepType?: StepType;
  vertical?: boolean;
  /** The height of the lines between vertical steps. */
  verticalStepSize?: number;
  renderStepContent?: (step: number) => ReactNode;
};

/** A row or column of boxes that shows the completed steps and the current step. */
export default function ProgressSteps({
  numberOfSteps,
  activeStep = -1,
  currentStepType = 'activated',
  vertical = false,
  verticalStepSize = sizing(10),
  renderStepContent,
}: Props) {
  const steps = Array.from({length: numberOfSteps}, (_, step) => step);
  const renderLine = (step: number) => {
    const backgroundColor = step <= activeStep ? COLORS.complete : COLORS.default;
    return vertical ? (
      <VerticalLine style={{backgroundColor, height: verticalStepSize}} />
    ) : (
      <HorizontalLine style={{backgroundColor}} />
    );
  };
  return (
    <Steps $vertical={vertical}>
      {steps.map(step => {
        const type = getStepType(step, activeStep, currentStepType);
        return (
          <Fragment key={step}>
            {(step > 0 || numberOfSteps === 1) && renderLine(step)}
            <Step $vertical={vertical}>
              {renderStepContent && (
                <Content $vertical={vertical}>{renderStepContent(step)}</Content>
              )}
              <Box
                style={{
                  borderColor: COLORS[type],
                  backgroundColor: type === 'complete' ? COLORS.complete : undefined,
                }}
              />
            </Step>
          </Fragment>
        );
      })}
    </Steps>
  );
}

function getStepType(step: number, activeStep: number, currentStepType: StepType): StepType {
  if (step < activeStep) return 'complete';
  return step === activeStep ? currentStepType : 'default';
}
