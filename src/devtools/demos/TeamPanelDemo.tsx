/*
 * Shows the avatar of a team panel in four states, from an empty place to a leader who is ready,
 * and then a whole panel without props. The filled avatars use the current user's picture, so the
 * demo needs the app's store around it.
 */
import {ScrollView} from 'react-native';
import {selectCurrentUserAvatar} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {PanelAvatar} from '#/tournaments/joining/banner/PanelAvatar';
import {TeamPanel} from '#/tournaments/joining/banner/TeamPanel';
import {Row} from '#/tournaments/joining/layout';
import {Section} from '../Section';

export default function TeamPanelDemo() {
  const src = useAppSelector(selectCurrentUserAvatar);
  return (
    <ScrollView>
      <Section caption="Panel Avatar">
        <Row>
          <PanelAvatar isEmpty />
          <PanelAvatar src={src} />
          <PanelAvatar src={src} isLeader />
          <PanelAvatar src={src} isLeader ready />
        </Row>
      </Section>
      <Section caption="Team Panel with View Team">
        <TeamPanel />
      </Section>
    </ScrollView>
  );
}
