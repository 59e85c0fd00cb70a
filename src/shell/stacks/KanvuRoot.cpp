#include "shell/stacks/KanvuRoot.h"
#include "common/ui/layout/SetCanvasBounds.h"
#include "core/systems/ProcessManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "shell/stacks/BackButtonHandler.h"

REGISTER_TYPE(KanvuRoot);

void KanvuRoot::OnCreate() {
    m_canvas = GetObject().Find<Canvas>();
    m_canvasGroup = GetObject().Find<CanvasGroup>();
    const Ref<Object> content = GetObject().FindChild("SafeZone/Content");
    if (content && !content->SwitchedOn() && m_objectsToActivate.empty()) m_objectsToActivate = {content};
}

void KanvuRoot::OnStart() { MakeSafeZone(); }

// Creates a safe zone, unless the content files contain one, and moves the screen's children into it.
void KanvuRoot::MakeSafeZone() {
    const auto children = GetObject().Children();
    if (std::ranges::any_of(children, [](Ref<Object> child) { return bool(child->Find<SetCanvasBounds>()); })) return;

    Object& safeZone = Object::Make(std::string(SafeZoneName), GetObject());
    safeZone.SetLayer(GetObject().Layer());
    safeZone.MoveFirst();
    Rectangle::Of(safeZone).FillParent();
    // Reverse the order of the children: the content files list the front child first, but the engine draws the last
    // child in front.
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if ((*child)->Tag() != UIOutsideSafeZoneTag) (*child)->SetParent(safeZone, Keep::Local);
    safeZone.Add<SetCanvasBounds>();
}

void KanvuRoot::SetInteractable(bool interactable) { m_canvasGroup->SetInteractable(interactable); }

Ref<Object> KanvuRoot::GetNamedReference(std::string_view name) const {
    const auto found = std::ranges::find(m_namedReferences, name, &NamedReference::m_referenceName);
    return name.empty() || found == m_namedReferences.end() ? nullptr : found->m_referenceValue;
}

void KanvuRoot::Show(const std::any& parameters) {
    if (IsShowing()) return ShownAgain(parameters);
    const bool isNew = m_OpenState != OpenState::Opening;
    m_canvas->SetEnabled(true);
    m_OpenState = OpenState::Opening;
    if (isNew) BeforeShow(parameters);
    if (IsHidden()) return;
    ActivateObjects(true);
    m_onShow();
    if (IsHidden()) return; // a listener has closed the screen again
    AddBackButtonListener();
    ShowComplete();
    if (isNew && !IsHidden()) AfterShow(parameters);
}

Ref<Running> KanvuRoot::StartWhileShown(Routine routine) { return engine::StartRoutine(m_showing, std::move(routine)); }

void KanvuRoot::ShowComplete() {
    m_OpenState = OpenState::Showing;
    SetInteractable(true);
    m_onShowComplete();
}

void KanvuRoot::Hide() {
    if (IsHidden()) return;
    const bool isNew = m_OpenState != OpenState::Closing;
    m_OpenState = OpenState::Closing;
    engine::StopRoutines(m_showing);
    if (isNew) BeforeHide();
    m_onHide();
    SetInteractable(false);
    RemoveBackButtonListener();
    HideComplete();
    m_canvas->SetEnabled(false);
    if (isNew) AfterHide();
}

void KanvuRoot::HideComplete() {
    ActivateObjects(false);
    m_onHideComplete();
    m_OpenState = OpenState::Hidden;
}

void KanvuRoot::ActivateObjects(bool active) {
    for (const Ref<Object> object : m_objectsToActivate)
        if (object) object->SetActive(active);
}

void KanvuRoot::ListenToBackButton(int priority) {
    // Remove an earlier registration first, because Show may be called again while the screen is still opening.
    StopListeningToBackButton(priority);
    BackButtonHandler::Instance().AddBackButtonListener(Bind<&KanvuRoot::OnBackButton>(this), priority);
}

void KanvuRoot::StopListeningToBackButton(int priority) {
    // When the program ends, the handler is destroyed before the screens.
    if (const Ref<BackButtonHandler> handler = ProcessManager::GetSystemSafe<BackButtonHandler>())
        handler->RemoveBackButtonListener(Bind<&KanvuRoot::OnBackButton>(this), priority);
}
