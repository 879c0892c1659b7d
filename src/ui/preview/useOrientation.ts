import {useEffect, useState} from 'react';
import {Dimensions} from 'react-native';
import {isPortrait} from './screenGeometry';

/** Returns the screen's orientation, but always "portrait" until the screen is first rotated. */
export function useOrientation(): 'portrait' | 'landscape' {
  const [isPortraitScreen, setIsPortraitScreen] = useState(true);
  useEffect(() => {
    const listener = Dimensions.addEventListener('change', ({screen}) =>
      setIsPortraitScreen(isPortrait(screen)),
    );
    return () => listener.remove();
  }, []);
  return isPortraitScreen ? 'portrait' : 'landscape';
}
