import {useEffect, useEffectEvent, useRef, useState} from 'react';
import navigationService from '#/navigation/navigationService';
import {ManualRegistration} from './ManualRegistration';
import {RegisterGameRow} from './RegisterGameRow';
import {RegistrationFrame, useRegisteredToast} from './RegistrationFrame';
import {useRegistrationGame} from './useRegistrationGame';

type Props = {
  gameId: string;
  isBottomSheet?: boolean;
  /** By a child's form, which ends first and tells of its success itself. */
  isCovered?: boolean;
  onDone(): void;
};

/** A game that is linked through its children: a row for each that is left. */
export function NestedRegistration({gameId, isBottomSheet, isCovered, onDone}: Props) {
  const toast = useRegisteredToast();
  const {game, children, loading} = useRegistrationGame(gameId);
  /** In a sheet, a child's form takes the place of the rows. */
  const [childId, setChildId] = useState<string>();

  const isShown = Boolean(game) && !isCovered && !childId;
  const left = children.length;
  const isRegistered = game?.isRegistered;
  const wasAnyLeft = useRef(false);
  const end = useEffectEvent(() => {
    if (wasAnyLeft.current && left === 0) toast();
    onDone();
  });
  useEffect(() => {
    if (isShown && (left === 0 || isRegistered)) end();
    wasAnyLeft.current = isShown && left > 0;
  }, [isShown, left, isRegistered]);

  if (childId)
    return (
      <ManualRegistration gameId={childId} isBottomSheet onDone={() => setChildId(undefined)} />
    );
  const openForm = (id: string) =>
    isBottomSheet ? setChildId(id) : navigationService.navigate('ManualRegistration', {gameId: id});
  return (
    <RegistrationFrame game={game} loading={loading} isBottomSheet={isBottomSheet}>
      {children.flatMap(({id, platforms}) =>
        (platforms?.length ? platforms : [undefined]).map(platform => (
          <RegisterGameRow
            key={`${id} ${platform}`}
            gameId={id}
            platform={platform}
            openForm={() => openForm(id)}
          />
        )),
      )}
    </RegistrationFrame>
  );
}
