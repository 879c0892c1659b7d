// Runs in a page before the app. Draws what covers the app on an iPhone: the camera cutout, the
// home indicator and the keyboard. Touches go through to the app.
const KEYBOARD_HEIGHT = 336;

/**
 * Attached to the root element, so the box stays outside the body that the app draws in.
 */
function drawBox(style) {
  const box = document.createElement('div');
  box.style.cssText = `position: fixed; z-index: 9; pointer-events: none; ${style}`;
  document.documentElement.append(box);
  return box;
}

// In a page with frames, only the top window gets the boxes and sends keyboard events.
if (self === top)
  document.addEventListener('DOMContentLoaded', () => {
    const pillStyle = 'left: 50%; transform: translateX(-50%); border-radius: 20px';
    const keyboard = drawBox(`inset: auto 0 0; height: ${KEYBOARD_HEIGHT}px; background: #555`);
    drawBox(`${pillStyle}; top: 11px; width: 126px; height: 37px; background: #333`);
    drawBox(`${pillStyle}; bottom: 8px; width: 139px; height: 5px; background: #fff`);
    keyboard.hidden = true;

    // In a window 844 pixels high, a visible keyboard starts at 508 and a hidden one at 844, just
    // below the edge.
    const getFrame = isVisible => ({
      screenX: 0,
      screenY: innerHeight - (isVisible ? KEYBOARD_HEIGHT : 0),
      width: innerWidth,
      height: KEYBOARD_HEIGHT,
    });
    const moveKeyboard = isVisible => {
      // `hidden` equals `isVisible` exactly when the keyboard has to change, so repeated calls
      // send no second event.
      if (keyboard.hidden !== isVisible) return;
      keyboard.hidden = !isVisible;
      const detail = {
        startCoordinates: getFrame(!isVisible),
        endCoordinates: getFrame(isVisible),
        duration: 250,
      };
      dispatchEvent(new CustomEvent('keyboardframes', {detail}));
    };
    const isTextField = element =>
      element?.matches('textarea, input:not([type=checkbox], [type=range])') ?? false;
    document.addEventListener('focusin', ({target}) => moveKeyboard(isTextField(target)));
    // `relatedTarget` is the element that gets the focus next, or null. Moving between two text
    // fields therefore leaves the keyboard up.
    document.addEventListener('focusout', ({relatedTarget}) =>
      moveKeyboard(isTextField(relatedTarget)),
    );
  });
