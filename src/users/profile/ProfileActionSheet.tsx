import type {FadeStyle} from '#/ui/header/FadingButton';
import {HeaderMenu} from '#/ui/header/HeaderMenu';
import {getProfileActions} from './relationship';
import {useRelationship} from './useRelationship';

type Props = {id: string; title?: string; fadeStyle: FadeStyle; shouldOpenInstantly?: boolean};

/** The "More" button in a profile's header, which opens a menu of actions. */
export function ProfileActionSheet({id, title, ...buttonProps}: Props) {
  const {relationship, getChoice} = useRelationship(id, title);
  const choices = getProfileActions(relationship).map(getChoice);
  return <HeaderMenu {...buttonProps} choices={choices} testID="ProfileActionSheet" />;
}
