import {useEffect, useState} from 'react';
import {Dimensions} from 'react-native';
import {isPortrait} from './screenGeometry';

/** Returns "portrait", even in landscape, until the dimensions of the screen first change. */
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
