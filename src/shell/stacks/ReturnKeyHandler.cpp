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

// Returns true if the button shows the green image. Returns false for a disabled button, which shows a paler image.
bool IsGreen(const QVButton& button) {
    const Object& face = button.TargetTransform();
    return ShowsGreen(face) || std::ranges::any_of(face.Children(), [](Ref<Object> part) { return ShowsGreen(*part); });
}

// Returns the green button that the Return key presses. Returns null if several green buttons are visible, because the
// player could mean any of them.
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

// Clicks the green button only when the Return key is released. Pressing the key makes an input field accept the typed
// text, and the button may need that text.
void ReturnKeyHandler::Update() {
    if (!Input::Released(KeyName::Return)) return;
    if (const Ref<QVButton> button = TheGreenButton()) button->SimulateClick();
}
