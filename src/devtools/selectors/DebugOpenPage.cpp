#include "devtools/selectors/DebugOpenPage.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuSceneRegistrar.h"
#include "shell/stacks/MenuStack.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(DebugOpenPage);

namespace {

// Replaces the options of the box. If the selected text is among the new options, it stays selected.
void Fill(Ref<ComboBox> box, std::vector<std::string> options) {
    if (!box) return;
    std::ranges::sort(options);
    const auto chosen = std::ranges::lower_bound(options, box->ChosenText());
    box->ClearOptions();
    box->AddOptions(options);
    box->SetIndex(int(chosen - options.begin()));
}

bool HasOptions(Ref<ComboBox> box) { return box && !box->Options().empty(); }

}

void DebugOpenPage::OnEnable() {
    if (DialogStack::IsNull()) return; // the screens are not loaded yet
    Fill(m_menuDropdown, MenuSceneRegistrar::GetAllRegisteredKeys());
    Fill(m_dialogDropdown, DialogStack::DialogPageIDs());
    Fill(m_overlayDropdown, OverlaySystem::Instance().OverlayPageIDs());
}

void DebugOpenPage::OpenMenu() const {
    if (HasOptions(m_menuDropdown))
        MenuStack::MoveToPage(ParseEnumeration<MenuEnums>(m_menuDropdown->ChosenText()).value());
}

void DebugOpenPage::OpenDialog() const {
    if (HasOptions(m_dialogDropdown)) DialogStack::ShowDialog(m_dialogDropdown->ChosenText());
}

void DebugOpenPage::OpenOverlay() const {
    if (HasOptions(m_overlayDropdown)) OverlaySystem::Instance().ShowOverlay(m_overlayDropdown->ChosenText());
}
