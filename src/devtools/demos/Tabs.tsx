/*
 * Shows the primary tabs in three styles and the secondary tabs once. The three primary rows share
 * one selected tab, so a press in one row moves the selection in all of them, while the secondary
 * tabs have a state of their own.
 */
import {useState} from 'react';
import {ScrollView} from 'react-native';
import PrimaryNav from '#/ui/tabs/PrimaryNav';
import SecondaryNav from '#/ui/tabs/SecondaryNav';
import styled from '#/ui/theme/styled';
import {Section} from '../Section';

const Row = styled.View`
  flex-flow: row wrap;
`;

const TABS = ['Play', 'Rules', 'Chat'];
const PILLS = ['Overview', 'Recent matches', 'Maps', 'Weapons', 'Segments'];

/**
 * `as const` keeps "secondary" as a literal type instead of widening it to string. Sections
 * without a `badge` spread `undefined`, which adds no props.
 */
const SECTIONS = [
  {caption: 'PrimaryNav'},
  {caption: 'PrimaryNav with a counter above', isCounted: true},
  {
    caption: 'PrimaryNav with a counter beside',
    isCounted: true,
    badge: {horizontalBadge: true, badgeType: 'secondary'} as const,
  },
];

/**
 * The counters are the tab's index times 60, so Play, Rules and Chat get 0, 60 and 120. The first
 * section passes `undefined` instead of a count.
 */
export default function Tabs() {
  const [tab, setTab] = useState('Play');
  const [pill, setPill] = useState('Overview');
  return (
    <ScrollView>
      {SECTIONS.map(({caption, isCounted, badge}) => (
        <Section key={caption} caption={caption}>
          <Row accessibilityRole="tablist">
            {TABS.map((name, index) => (
              <PrimaryNav
                key={name}
                selected={tab === name}
                onPress={() => setTab(name)}
                badgeCount={isCounted ? index * 60 : undefined}
                {...badge}
              >
                {name}
              </PrimaryNav>
            ))}
          </Row>
        </Section>
      ))}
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
