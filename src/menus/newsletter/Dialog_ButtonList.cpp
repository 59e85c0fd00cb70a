#include "menus/newsletter/Dialog_ButtonList.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(ButtonListComposer);
REGISTER_TYPE(Dialog_ButtonList);

void ButtonListComposer::OnCreate() {
    RecyclingList::OnCreate();
    OnObjectInitialised().Add(Bind<&ButtonListComposer::SubscribeOnClickEvent>(this));
}

// Listens to the buttons of the row. Called each time the row gets new content, because the row removes all its
// listeners at that moment.
void ButtonListComposer::SubscribeOnClickEvent(ButtonListElement& row) {
    row.OnClickCallback().Add(Bind<&ButtonListComposer::OnButtonClick>(this));
}

void Dialog_ButtonList::AfterShow(const std::any& parameters) {
    const auto* list = std::any_cast<DialogButtonListParameters>(&parameters);
    if (!list) return;
    m_titleLabel->SetText(list->Title);
    m_composer->SetEntries(list->ListParameters, /*resetScroll=*/true);
}
