#include "run/player/ZoltGameStateControl.h"
#include "common/events/EventDispatch.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/input/ZoltController.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/looks/ZoltMenuAnimationsControl.h"

REGISTER_TYPE(ZoltGameStateControl);

namespace {

template <class... Parts> void SetPartsEnabled(const Object& character, bool enabled) {
    for (const Ref<Component>& part : {Ref<Component>(character.FindBelow<Parts>())...})
        if (part) part->SetEnabled(enabled);
}

}

void ZoltGameStateControl::OnCreate() {
    EventDispatch::RegisterInterest("CharacterLoaded", this, &ZoltGameStateControl::Event_CharacterLoaded);
    EventDispatch::RegisterInterest("ResetGameState", this, &ZoltGameStateControl::Event_ResetGameState);
    EventDispatch::RegisterInterest("StartGameState", this, &ZoltGameStateControl::UpdateComponents);
    UpdateComponents(GameState::Mode::Undefined);
}

void ZoltGameStateControl::Event_CharacterLoaded() {
    UpdateComponents(GameState::Mode::Menu);
    ResetRunComponents(GameState::Mode::Menu);
}

void ZoltGameStateControl::Event_ResetGameState(GameState::Mode mode) {
    ResetRunComponents(mode);
    UpdateComponents(mode);
}

void ZoltGameStateControl::UpdateComponents(GameState::Mode mode) {
    SetPartsEnabled<ZoltMenuAnimationsControl>(GetObject(), mode == GameState::Mode::Menu);
    SetPartsEnabled<ZoltSplineTracker, ZoltAnimationControl, ZoltController>(GetObject(),
                                                                             mode == GameState::Mode::Game);
}

void ZoltGameStateControl::ResetRunComponents(GameState::Mode mode) {
    if (const auto runner = GetObject().FindBelow<ZoltSplineTracker>())
        runner->OnGameReset(mode == GameState::Mode::Game);
    if (const auto animation = GetObject().FindBelow<ZoltAnimationControl>()) animation->OnGameReset(mode);
}
