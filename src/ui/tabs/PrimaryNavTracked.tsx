import {useRoute} from '@react-navigation/native';
import {useEffect, useEffectEvent, useRef} from 'react';
import PrimaryNav, {type PrimaryNavProps} from './PrimaryNav';
import {type TabView, tabTracker} from './tabTracker';

type Props = PrimaryNavProps & {
  /** The name of the tab in analytics. */
  type: string;
};

/** A `PrimaryNav` that reports to analytics when its tab is selected or deselected. */
export default function PrimaryNavTracked({type, selected = false, ...props}: Props) {
  const {name: screen} = useRoute();
  const wasSelected = useRef(false);
  const report = useEffectEvent((status: TabView['status']) =>
    tabTracker.track?.({screen, tab: type, status}),
  );
  useEffect(() => {
    if (selected !== wasSelected.current) report(selected ? 'focused' : 'blurred');
    wasSelected.current = selected;
  }, [selected]);
  return <PrimaryNav {...props} selected={selected} />;
}
