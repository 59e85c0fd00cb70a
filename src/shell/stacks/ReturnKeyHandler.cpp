#include "shell/stacks/ReturnKeyHandler.h"
#include "common/ui/buttons/QVButton.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Image.h"
#include "engine/ui/pointers/HitTest.h"

namespace {

constexpr std::string_view greenFace = "pill_green";

bool ShowsGreen(const Object& object) {
    const Ref<Image> image = FindActive<Image>(object);
    return image && image->ShownSprite() && image->ShownSprite()->Name() == greenFace;
}

// A disabled button has a pale face instead.
bool IsGreen(const QVButton& button) {
    const Object& face = button.TargetTransform();
    return ShowsGreen(face) || std::ranges::any_of(face.Children(), [](Ref<Object> part) { return ShowsGreen(*part); });
}

// Returns none if several are in sight, as in a list: it would be unclear which one the key means.
Ref<QVButton> TheGreenButton() {
    Ref<QVButton> found;
    for (const Ref<QVButton>& button : Scene::FindAll<QVButton>()) {
        if (!button->AnswersReturnKey() || !IsGreen(*button) || !TouchPointOf(button->GetObject())) continue;
        if (found) return {};
        found = button;
    }
    return found;
}

}

ReturnKeyHandler::ReturnKeyHandler() {
    ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&ReturnKeyHandler::Update>(this));
}

// On release rather than on press, because an input field first takes over its text on press.
void ReturnKeyHandler::Update() {
    if (!Input::Released(KeyName::Return)) return;
    if (const Ref<QVButton> button = TheGreenButton()) button->SimulateClick();
}
