/*
 * Moves the character 10000 units up once it has loaded, and again when the game state resets to
 * the menu. The intro routine undoes this: it puts the character at the origin without rotation
 * and restarts the run animation.
 */
#include "run/player/looks/ZoltMenuAnimationsControl.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltAnimationControl.h"

REGISTER_TYPE(ZoltMenuAnimationsControl);

void ZoltMenuAnimationsControl::OnCreate() {
    EventDispatch::RegisterInterest("CharacterLoaded", this, &ZoltMenuAnimationsControl::ResetZoltPosition);
    EventDispatch::RegisterInterest("ResetGameState", this, &ZoltMenuAnimationsControl::Event_ResetGameState);
}

void ZoltMenuAnimationsControl::Event_ResetGameState(AppMode mode) {
    if (mode == AppMode::Menu) ResetZoltPosition();
}

void ZoltMenuAnimationsControl::ResetZoltPosition() {
    // The check covers events that arrive while there is no character.
    if (Zolt::Transform()) Zolt::Transform()->SetPosition(Direction::up * 10000.0f);
}

Routine ZoltMenuAnimationsControl::GameIntroSequenceStart() {
    Zolt::Transform()->SetPose({}, noRotation);
    Zolt::AnimationControl()->RestartRun();
    co_await EndOfFrame();
}
