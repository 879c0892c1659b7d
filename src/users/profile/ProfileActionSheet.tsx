import type {FadeStyle} from '#/ui/header/FadingButton';
import {HeaderMenu} from '#/ui/header/HeaderMenu';
import {chooseProfileActions} from './relationship';
import {useRelationship} from './useRelationship';

type Props = {id: string; title?: string; fading: FadeStyle; shouldOpenInstantly?: boolean};

/** The "more" button of a profile's header. */
export function ProfileActionSheet({id, title, ...button}: Props) {
  const {relationship, choice} = useRelationship(id, title);
  const choices = chooseProfileActions(relationship).map(choice);
  return <HeaderMenu {...button} choices={choices} testID="ProfileActionSheet" />;
}
