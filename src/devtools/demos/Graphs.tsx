import {useState} from 'react';
import {ScrollView} from 'react-native';
import {FIRST_LINE, Graph, type GraphValues, SECOND_LINE} from '#/stats/graph/Graph';
import {LegendEntry} from '#/stats/graph/LegendEntry';
import Button from '#/ui/buttons/Button';
import {SwitchRow} from '#/ui/controls/SwitchRow';
import Text from '#/ui/text/Text';
import {Section} from '../Section';
import {ChoiceRow} from './ChoiceRow';

const SEGMENTS = ['<=1', '<=10', '<=100', '<=1000', '<=10000'];
const SHARES = ['0%', '10%', '30%', '55%', '75%', '90%'];
const COUNTS = ['1', '5', '10', '25', '50', '100', '200'];
const HEIGHTS = {small: 180, medium: 260, large: 330};
const SIZES = ['small', 'medium', 'large'] as const;
const INITIAL_SETTINGS = {segment: '<=100', share: '0%', count: '10'};

type GraphSettings = typeof INITIAL_SETTINGS;

function generateValues({segment, share, count}: GraphSettings) {
  const bound = Number(segment.slice(2));
  return Array.from({length: Number(count)}, () => {
    if (Math.random() * 100 < Number.parseInt(share, 10)) return undefined;
    return bound === 1 ? Math.floor(10 * Math.random()) / 10 : Math.floor(bound * Math.random());
  });
}
const generateSeries = (recipe: GraphSettings) => ({
  recipe,
  first: generateValues(recipe),
  second: generateValues(recipe),
});

export default function Graphs() {
  const [{recipe, first, second}, setSeries] = useState(() => generateSeries(INITIAL_SETTINGS));
  const [size, setSize] = useState<keyof typeof HEIGHTS>('medium');
  const [isRounded, setIsRounded] = useState(false);
  const [isCompared, setIsCompared] = useState(false);
  const [values, setValues] = useState<GraphValues>({});
  const getChoiceProps = (key: keyof GraphSettings) => ({
    chosen: recipe[key],
    onChoose: (option: string) => setSeries(generateSeries({...recipe, [key]: option})),
  });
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
        <ChoiceRow options={SHARES} disabled={recipe.count === '1'} {...getChoiceProps('share')} />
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
