// Runs in a page before the app: draws what lies over the app on an iPhone's screen, and announces
// the keyboard as one does. What it draws lets all touches through.
const KEYBOARD_HEIGHT = 336;

function draw(style) {
  const box = document.createElement('div');
  box.style.cssText = `position: fixed; z-index: 9; pointer-events: none; ${style}`;
  document.documentElement.append(box);
  return box;
}

if (self === top)
  document.addEventListener('DOMContentLoaded', () => {
    const pill = 'left: 50%; transform: translateX(-50%); border-radius: 20px';
    const keyboard = draw(`inset: auto 0 0; height: ${KEYBOARD_HEIGHT}px; background: #555`);
    draw(`${pill}; top: 11px; width: 126px; height: 37px; background: #333`);
    draw(`${pill}; bottom: 8px; width: 139px; height: 5px; background: #fff`);
    keyboard.hidden = true;

    const frame = isUp => ({
      screenX: 0,
      screenY: innerHeight - (isUp ? KEYBOARD_HEIGHT : 0),
      width: innerWidth,
      height: KEYBOARD_HEIGHT,
    });
    const move = isUp => {
      if (keyboard.hidden !== isUp) return;
      keyboard.hidden = !isUp;
      const detail = {startCoordinates: frame(!isUp), endCoordinates: frame(isUp), duration: 250};
      dispatchEvent(new CustomEvent('keyboardframes', {detail}));
    };
    const takesText = element =>
      element?.matches('textarea, input:not([type=checkbox], [type=range])') ?? false;
    document.addEventListener('focusin', ({target}) => move(takesText(target)));
    document.addEventListener('focusout', ({relatedTarget}) => move(takesText(relatedTarget)));
  });
