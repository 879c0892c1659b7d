/*
 * Shows step indicators with one to eight steps, first as horizontal ones and then as vertical
 * ones in equal columns. Two lists hold the active steps, and the position in a list decides both
 * the number of steps and the type of the current one. A last pair, horizontal and vertical,
 * shares one set of props with content for the steps.
 */
import type {ComponentProps} from 'react';
import {ScrollView, View} from 'react-native';
import ProgressSteps from '#/ui/progress/ProgressSteps';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {inset, sizing, white} from '#/ui/theme/tokens';

const Container = styled.View`
  padding: ${inset.m};
  gap: ${sizing(4)}px;
`;
const Columns = styled.View`
  flex-direction: row;
`;
const Column = styled.View`
  flex: 1;
`;
const Square = styled.View`
  width: ${sizing(8)}px;
  height: ${sizing(8)}px;
  background-color: ${white.full};
`;

type StepsProps = ComponentProps<typeof ProgressSteps>;

/**
 * The leading `undefined` gives the indicator with a single step no active step at all.
 */
const HORIZONTAL_ACTIVE_STEPS = [undefined, 1, 1, 1, 2, 2, 3, 3];
const VERTICAL_ACTIVE_STEPS = [1, 1, 1, 2, 2, 3, 3, 3];

/**
 * Index 4 of the horizontal list becomes 5 steps with step 2 activated, and index 6 becomes 7
 * steps with step 3 locked. The step counts are unique within a list, which lets them serve as
 * React keys.
 */
const createStepsProps = (activeSteps: (number | undefined)[]): StepsProps[] =>
  activeSteps.map((activeStep, index) => ({
    numberOfSteps: index + 1,
    activeStep,
    currentStepType: index < 6 ? 'activated' : 'locked',
  }));

const propsWithContent = {numberOfSteps: 5, activeStep: 2, renderStepContent: () => <Square />};

export default function ProgressStepsDemo() {
  return (
    <ScrollView>
      <Container>
        <Heading size={5}>Horizontal</Heading>
        {createStepsProps(HORIZONTAL_ACTIVE_STEPS).map(props => (
          <ProgressSteps key={props.numberOfSteps} {...props} />
        ))}
        <Heading size={5}>Vertical</Heading>
        <Columns>
          {createStepsProps(VERTICAL_ACTIVE_STEPS).map(props => (
            <Column key={props.numberOfSteps}>
              <ProgressSteps vertical {...props} />
            </Column>
          ))}
        </Columns>
        <Heading size={5}>With content</Heading>
        <ProgressSteps {...propsWithContent} />
        <View>
          <ProgressSteps vertical {...propsWithContent} />
        </View>
      </Container>
    </ScrollView>
  );
}
