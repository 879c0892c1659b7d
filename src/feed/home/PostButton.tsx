import {useAppSelector} from '#/core/store/hooks';
import {selectCanPost} from '#/feed/data/selectors';
import {ScreenButton} from '#/navigation/header/buttons';
import {appIcons} from '#/ui/media/appIcons';

/** In the header of the home tab, for whoever may post. */
export function PostButton() {
  if (!useAppSelector(selectCanPost)) return null;
  return <ScreenButton icon={appIcons.icon_edit} label="createPost" screen="CreatePost" />;
}
