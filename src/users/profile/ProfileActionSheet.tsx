import type {FadeStyle} from '#/ui/header/FadingButton';
import {HeaderMenu} from '#/ui/header/HeaderMenu';
import {chooseProfileActions} from './relationship';
import {useRelationship} from './useRelationship';

type Props = {id: string; title?: string; fading: FadeStyle};

/** The "more" button of a profile's header. */
export function ProfileActionSheet({id, title, fading}: Props) {
  const {relationship, choice} = useRelationship(id, title);
  const choices = chooseProfileActions(relationship).map(choice);
  return <HeaderMenu choices={choices} fading={fading} testID="ProfileActionSheet" />;
}
