#include "menus/liveevents/Dialog_ServerInterstitial.h"
#include "common/ui/buttons/QVButton.h"
#include "shell/dialogs/DialogPanel.h"

REGISTER_TYPE(DialogContent_ServerInterstitial);
DOWNLOADABLE(DialogContent_ServerInterstitial, Action_Close);
REGISTER_TYPE(Dialog_ServerInterstitial);

bool DialogContent_ServerInterstitial::OnBackButton() {
    if (m_closeButton) m_closeButton->SimulateClick();
    else Action_Close();
    return true;
}

void Dialog_ServerInterstitial::InstantiateContent(const std::any& parameters) {
    const auto* given = std::any_cast<Parameters>(&parameters);
    if (!given || !given->content) return;
    m_bundle = given->bundle;
    m_instantiatedContent = given->content->Copy(m_contentRoot).Find<DialogContent_ServerInterstitial>();
}

void Dialog_ServerInterstitial::AfterShow(const std::any& parameters) {
    PrefabContentScreen::AfterShow(parameters);
    if (m_instantiatedContent) m_instantiatedContent->SetCloseAction(Bind<&DialogPanel::Dismiss>(m_panel.Get()));
    else Close();
}

void Dialog_ServerInterstitial::AfterHide() {
    PrefabContentScreen::AfterHide();
    m_bundle = {};
}
