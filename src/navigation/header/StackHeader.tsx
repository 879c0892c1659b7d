import type {NativeStackHeaderProps} from '@react-navigation/native-stack';
import type {ReactNode} from 'react';
import {StyleSheet, type ViewStyle} from 'react-native';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import {popToTop} from '#/navigation/navigationService';
import TopBar, {TOP_BAR_HEIGHT} from '#/ui/header/TopBar';
import {appIcons} from '#/ui/media/appIcons';
import {OpeningCover} from '#/ui/surfaces/OpeningCover';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import {HeaderBackButton} from './headerButtons';
import {HeaderTitle, TranslatedHeaderTitle} from './TranslatedHeaderTitle';

interface Params {
  /** The title. Headers don't change its capitals, because the title can contain names. */
  label?: string;
  team?: {name?: string};
  tournamentTeam?: {name?: string};
  type?: string;
  mode?: string;
}

interface TitleProps {
  params: Params;
}

const SEARCH_RESULT_TITLES: Readonly<Record<string, MessageKey>> = {
  user: 'players',
  organizer: 'organizers',
  tournament: 'tournaments',
  team: 'teams',
};
const SELECTION_TITLES: Readonly<Record<string, MessageKey>> = {
  player: 'manageTeam',
  coach: 'coach',
  captain: 'captain',
  substitution: 'substitution',
};

function TitleFromTable({texts, value = ''}: {texts: typeof SEARCH_RESULT_TITLES; value?: string}) {
  const translate = useTranslateSafeMessage();
  return <HeaderTitle>{Object.hasOwn(texts, value) && translate({id: texts[value]})}</HeaderTitle>;
}

/** Title components for routes whose title depends on their params. */
const TITLE_COMPONENTS: Readonly<Record<string, (props: TitleProps) => ReactNode>> = {
  TeamMembers: ({params}) => (
    <HeaderTitle>{params.team?.name ?? params.tournamentTeam?.name}</HeaderTitle>
  ),
  SeeAllSearchResults: ({params}) => (
    <TitleFromTable texts={SEARCH_RESULT_TITLES} value={params.type} />
  ),
  TeamPlayersSelection: ({params}) => (
    <TitleFromTable texts={SELECTION_TITLES} value={params.mode} />
  ),
};

function DefaultTitle({name, params}: TitleProps & {name: string}) {
  if (params.label) return <HeaderTitle>{params.label}</HeaderTitle>;
  const RouteTitle = TITLE_COMPONENTS[name];
  if (RouteTitle) return <RouteTitle params={params} />;
  return <TranslatedHeaderTitle routeName={name} type="small" />;
}

/** New chats open in a modal, so they have a "Close" button instead of a "Back" button. */
const DefaultBackButton = ({name}: {name: string}) =>
  name === 'NewChat' ? (
    <HeaderBackButton icon={appIcons.icon_arrow_down} label="close" onPress={popToTop} />
  ) : (
    <HeaderBackButton />
  );

/** The header for screens of the main stack. A screen's own options override the defaults. */
export function StackHeader({options, route}: NativeStackHeaderProps) {
  const {headerLeft, headerTitle, headerRight, headerStyle} = options;
  const {height} = (StyleSheet.flatten(headerStyle) ?? {}) as ViewStyle;
  const params = (route.params ?? {}) as Params;
  return (
    <OptimizedSafeAreaView disableBottomSafeArea>
      <TopBar
        style={height !== undefined && {height}}
        leftSlot={headerLeft ? headerLeft({}) : <DefaultBackButton name={route.name} />}
        middleSlot={
          typeof headerTitle === 'function'
            ? headerTitle({children: ''})
            : renderTextOrElement(
                headerTitle ?? <DefaultTitle name={route.name} params={params} />,
                text => <HeaderTitle>{text}</HeaderTitle>,
              )
        }
        rightSlot={headerRight?.({})}
      />
      {/* Leaves a square for the "Back" button uncovered, because it must work immediately. */}
      <OpeningCover start={TOP_BAR_HEIGHT} />
    </OptimizedSafeAreaView>
  );
}

/** The header for modal screens, with a "Close" button instead of a "Back" button. */
export function ModalHeader({options, route}: NativeStackHeaderProps) {
  const {label} = (route.params ?? {}) as Params;
  return (
    <TopBar
      leftSlot={<HeaderBackButton icon={appIcons.icon_close} label="close" />}
      middleSlot={label && <HeaderTitle>{label}</HeaderTitle>}
      rightSlot={options.headerRight?.({})}
    />
  );
}
