import {useState} from 'react';
import {ScrollView} from 'react-native';
import PrimaryNav from '#/ui/tabs/PrimaryNav';
import SecondaryNav from '#/ui/tabs/SecondaryNav';
import styled from '#/ui/theme/styled';
import {Section} from '../Section';

const Row = styled.View`
  flex-direction: row;
`;

const TABS = ['Play', 'Rules', 'Chat'];
const PILLS = ['Overview', 'Recent matches', 'Maps', 'Weapons', 'Segments'];

export default function Tabs() {
  const [tab, setTab] = useState('Play');
  const [pill, setPill] = useState('Overview');
  return (
    <ScrollView>
      <Section caption="PrimaryNav">
        <Row accessibilityRole="tablist">
          {TABS.map(name => (
            <PrimaryNav key={name} selected={tab === name} onPress={() => setTab(name)}>
              {name}
            </PrimaryNav>
          ))}
        </Row>
      </Section>
      <Section caption="PrimaryNav with a counter above">
        <Row accessibilityRole="tablist">
          {TABS.map((name, index) => (
            <PrimaryNav
              key={name}
              selected={tab === name}
              onPress={() => setTab(name)}
              badgeCount={index * 60}
            >
              {name}
            </PrimaryNav>
          ))}
        </Row>
      </Section>
      <Section caption="PrimaryNav with a counter beside">
        <Row accessibilityRole="tablist">
          {TABS.map((name, index) => (
            <PrimaryNav
              key={name}
              selected={tab === name}
              onPress={() => setTab(name)}
              horizontalBadge
              badgeType="secondary"
              badgeCount={index * 60}
            >
              {name}
            </PrimaryNav>
          ))}
        </Row>
      </Section>
      <Section caption="SecondaryNav">
        <SecondaryNav
          items={PILLS.map(label => ({
            label,
            selected: label === pill,
            onPress: () => setPill(label),
          }))}
        />
      </Section>
    </ScrollView>
  );
}
