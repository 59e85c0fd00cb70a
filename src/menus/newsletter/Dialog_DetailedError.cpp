#include "menus/newsletter/Dialog_DetailedError.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(Dialog_DetailedError);

void Dialog_DetailedError::BeforeShow(const std::any& parameters) {
    const auto* error = std::any_cast<DialogDetailedErrorParameters>(&parameters);
    if (!error) return;
    m_errorMessage->SetText(StringTable::GetString(error->ErrorMessageIdentifier));
    m_errorCode->GetObject().SetActive(error->ShouldErrorCodeShow);
    m_errorCode->SetText(StringTable::Format("NEWSLETTER_ERROR_CODE"_text, error->ErrorCode));
}
