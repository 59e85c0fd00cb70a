#include "shell/dialogs/DialogPanel.h"
#include "common/ui/motion/QVPop.h"
#include "engine/ui/CanvasGroup.h"
#include "shell/stacks/DialogRoot.h"

REGISTER_TYPE(DialogPanel);

void DialogPanel::OnCreate() {
    m_dialog = GetObject().FindAbove<DialogRoot>();
    m_pop->OnUnpopFinished().Add(Bind<&DialogPanel::OnGone>(this));
    if (!m_dialog) return;
    m_dialog->OnShow().Add(Bind<&DialogPanel::OnShow>(this));
    m_dialog->AddPop(m_pop);
}

void DialogPanel::Dismiss() {
    if (!m_group->BlocksTouches()) return;
    m_group->SetBlocksTouches(false);
    m_pop->UnPop();
}

void DialogPanel::OnShow() {
    m_group->SetBlocksTouches(true);
    m_pop->Pop();
}

void DialogPanel::OnGone() {
    m_group->SetBlocksTouches(true);
    if (m_dialog && !m_dialog->IsHidden()) m_dialog->Close();
}
