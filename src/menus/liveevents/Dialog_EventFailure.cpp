#include "menus/liveevents/Dialog_EventFailure.h"
#include "core/logging/QVOutput.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_EventFailure);

void Dialog_EventFailure::ShowEventDialog(EventData data) {
    if (IsEventFailureShowing()) DialogStack::CurrentDialog().As<Dialog_EventFailure>()->ProvideContext(&data);
    else DialogStack::ShowDialog(dialog_identifier, std::move(data));
}

bool Dialog_EventFailure::IsEventFailureShowing() { return DialogStack::GetDialogShown() == dialog_identifier; }

void Dialog_EventFailure::ProvideContext(const EventData* data) {
    if (!data) {
        QVOutput::LogError("Cannot update the failure event dialog due to missing event data.");
        return Close();
    }
    m_eventData = *data;
    m_title->SetText(data->m_titleText);
    m_body->SetText(data->m_failureText);
    m_image->SetTexture(data->m_eventImage);
    m_image->GetObject().SetActive(bool(data->m_eventImage));
}
