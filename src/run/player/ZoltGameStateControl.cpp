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
    UpdateComponents(AppMode::Undefined);
}

void ZoltGameStateControl::Event_CharacterLoaded() {
    UpdateComponents(AppMode::Menu);
    ResetRunComponents(AppMode::Menu);
}

void ZoltGameStateControl::Event_ResetGameState(AppMode mode) {
    ResetRunComponents(mode);
    UpdateComponents(mode);
}

void ZoltGameStateControl::UpdateComponents(AppMode mode) {
    SetPartsEnabled<ZoltMenuAnimationsControl>(GetObject(), mode == AppMode::Menu);
    SetPartsEnabled<ZoltSplineTracker, ZoltAnimationControl, ZoltController>(GetObject(), mode == AppMode::Game);
}

void ZoltGameStateControl::ResetRunComponents(AppMode mode) {
    if (const auto runner = GetObject().FindBelow<ZoltSplineTracker>()) runner->OnGameReset(mode == AppMode::Game);
    if (const auto animation = GetObject().FindBelow<ZoltAnimationControl>()) animation->OnGameReset(mode);
}
