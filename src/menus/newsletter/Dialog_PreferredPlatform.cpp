#include "menus/newsletter/Dialog_PreferredPlatform.h"
#include "common/ui/buttons/QVSimpleToggle.h"

REGISTER_TYPE(Dialog_PreferredPlatform);

void Dialog_PreferredPlatform::AfterShow(const std::any& parameters) {
    if (const auto* choice = std::any_cast<PreferredPlatformDialogParameters>(&parameters)) m_choice = *choice;
    for (const auto& [platform, toggle] : m_platforms)
        toggle->SetToggle(std::ranges::count(m_choice.PreferredPlatforms, platform) > 0);
}

void Dialog_PreferredPlatform::ConfirmSelection() {
    auto [selection, onConfirmation] = std::exchange(m_choice, {});
    for (const auto& [platform, toggle] : m_platforms) {
        if (!toggle->IsToggled()) std::erase(selection, platform);
        else if (!std::ranges::count(selection, platform)) selection.push_back(platform);
    }
    onConfirmation(selection);
}
