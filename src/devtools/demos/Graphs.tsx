/*
 * Draws one or two lines of random values and lets the developer vary the data and the look of the
 * graph. The recipe and both series made from it live in one state object, so they change
 * together. Choosing a data setting generates new series, while height, rounding and comparison
 * only change how the existing ones are shown. The graph reports its current values through
 * `onValueChange`, and the legend looks them up by the ID of each dataset.
 */
import {useState} from 'react';
import {ScrollView} from 'react-native';
import {FIRST_LINE, Graph, type GraphValues, SECOND_LINE} from '#/stats/graph/Graph';
import {LegendEntry} from '#/stats/graph/LegendEntry';
import Button from '#/ui/buttons/Button';
import {SwitchRow} from '#/ui/controls/SwitchRow';
import Text from '#/ui/text/Text';
import {Section} from '../Section';
import {ChoiceRow} from './ChoiceRow';

/**
 * Each label must start with `<=`, because `generateValues` cuts off those two characters and
 * converts the rest to a number.
 */
const SEGMENTS = ['<=1', '<=10', '<=100', '<=1000', '<=10000'];
const UNDEFINED_PERCENTAGES = ['0%', '10%', '30%', '55%', '75%', '90%'];
const COUNTS = ['1', '5', '10', '25', '50', '100', '200'];
const HEIGHTS = {small: 180, medium: 260, large: 330};
const SIZES = ['small', 'medium', 'large'] as const;
const INITIAL_SETTINGS = {segment: '<=100', undefinedPercentage: '0%', count: '10'};

/**
 * All settings are strings, since they double as button labels. `generateValues` converts them to
 * numbers.
 */
type GraphSettings = typeof INITIAL_SETTINGS;

/** Generates random values. Some of them are undefined, to test gaps in the graph. */
function generateValues({segment, undefinedPercentage, count}: GraphSettings) {
  // For example, '<=100' becomes 100.
  const maxValue = Number(segment.slice('<='.length));
  return Array.from({length: Number(count)}, () => {
    // `parseInt` ignores the percent sign, so '30%' becomes 30 and about three in ten values are
    // undefined. With '0%' none are, as the random number is never below 0.
    if (Math.random() * 100 < Number.parseInt(undefinedPercentage, 10)) return undefined;
    // Integers below 1 would all be 0, so use one decimal place.
    if (maxValue === 1) return Math.floor(10 * Math.random()) / 10;
    // `Math.random()` stays below 1, so a maximum of 10 gives integers from 0 to 9.
    return Math.floor(maxValue * Math.random());
  });
}
/**
 * The two calls draw separate random values, so the series differ although they share a recipe and
 * a length.
 */
const generateSeries = (recipe: GraphSettings) => ({
  recipe,
  first: generateValues(recipe),
  second: generateValues(recipe),
});

export default function Graphs() {
  // The initializer is a function, so that the series are generated once and not again at each
  // render.
  const [{recipe, first, second}, setSeries] = useState(() => generateSeries(INITIAL_SETTINGS));
  const [size, setSize] = useState<keyof typeof HEIGHTS>('medium');
  const [isRounded, setIsRounded] = useState(false);
  const [isCompared, setIsCompared] = useState(false);
  const [values, setValues] = useState<GraphValues>({});
  const getChoiceProps = (key: keyof GraphSettings) => ({
    chosen: recipe[key],
    // Replaces one setting and keeps the others. Both series are generated anew, because a new
    // count must apply to both.
    onChoose: (option: string) => setSeries(generateSeries({...recipe, [key]: option})),
  });
  // Without comparison, the hidden second series is put back over the newly generated one. With
  // comparison, the spread of `false` adds nothing and both series are new.
  const regenerate = () => setSeries({...generateSeries(recipe), ...(!isCompared && {second})});
  const datasets = [
    {...FIRST_LINE, data: first},
    ...(isCompared ? [{...SECOND_LINE, data: second}] : []),
  ];
  return (
    <ScrollView>
      <Section caption="VALUES SEGMENT">
        <ChoiceRow options={SEGMENTS} {...getChoiceProps('segment')} />
      </Section>
      <Section caption="UNDEFINED PERCENTAGE">
        <ChoiceRow
          options={UNDEFINED_PERCENTAGES}
          disabled={recipe.count === '1'}
          {...getChoiceProps('undefinedPercentage')}
        />
      </Section>
      <Section caption="NUMBER OF ITEMS">
        <ChoiceRow options={COUNTS} {...getChoiceProps('count')} />
      </Section>
      <Section caption="Height">
        <ChoiceRow options={SIZES} chosen={size} onChoose={setSize} />
        <SwitchRow title="Round current values" value={isRounded} onValueChange={setIsRounded} />
        <SwitchRow title="Comparison Mode" value={isCompared} onValueChange={setIsCompared} />
        <Graph
          datasets={datasets}
          height={HEIGHTS[size]}
          roundCurrentValue={isRounded}
          onValueChange={setValues}
        />
        {datasets.map(({id, color}) => (
          <LegendEntry key={id} color={color}>
            <Text>{values[id]}</Text>
          </LegendEntry>
        ))}
        <Button onPress={regenerate}>Generate new data</Button>
      </Section>
    </ScrollView>
  );
}
