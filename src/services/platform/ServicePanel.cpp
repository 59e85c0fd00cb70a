/*
 * Reuses one panel for all texts and questions of the services. Display fills it and shows it
 * directly, and the chosen answer is called only after the panel is hidden.
 */
#include "services/platform/ServicePanel.h"
#include "common/localisation/LocalisedUIString.h"
#include "engine/ui/ScrollView.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(ServicePanel);

void ServicePanel::Close() {
    if (DialogStack::CurrentDialog().Get() == this) DialogRoot::Close();
    else Hide(); // the DialogStack can't close a panel that was opened by Display()
}

void ServicePanel::Display(const Content& content) {
    ServicePanel& panel = *DialogStack::Instance()->FindDialog(PanelIdentifier).As<ServicePanel>();
    // Comes before m_answer is replaced, so that AfterHide can still answer an earlier question.
    panel.Hide();
    panel.m_content = content;
    // No is the preset answer; only Action_Yes replaces it.
    panel.m_answer = content.onNo;
    panel.m_answerButtons->SetActive(bool(content.onYes));
    panel.Show();
    for (const auto& [label, text] : {std::pair(panel.m_title, content.title), {panel.m_body, content.body}}) {
        label->SetIdentifier(text);
        label->UpdateString();
    }
    panel.m_scrollView->SetPosition(Axis::Vertical, 1);
}
