/*
 * Keeps the free rings button in step with the FreeRingsButtonContent on the same object: the text
 * follows the number of rings, and the video helper asks CanBePressed whether a press is allowed.
 */
#include "menus/store/videos/FreeRingsButtonView.h"
#include "common/localisation/LanguageUtils.h"
#include "common/localisation/StringTable.h"
#include "engine/ui/Text.h"
#include "menus/store/videos/FreeRingsButtonContent.h"
#include "services/adverts/QVVideoButtonHelper.h"

REGISTER_TYPE(FreeRingsButtonView);

void FreeRingsButtonView::OnCreate() {
    m_content = GetObject().Get<FreeRingsButtonContent>();
    m_qvVideoButtonHelper->SetCustomInteractEvaluation(Bind<&FreeRingsButtonView::CanBePressed>(this));
    StringTable::StringsTableHandlers() += Bind<&FreeRingsButtonView::ForgetText>(this);
}

void FreeRingsButtonView::OnUpdate() {
    // ForgetText sets m_ringsAwarded to -1, so the text is formatted again although the number of
    // rings is the same.
    if (!m_freeRingsDescriptionText || m_ringsAwarded == m_content->RingsAwarded()) return;
    m_ringsAwarded = m_content->RingsAwarded();
    m_freeRingsDescriptionText->SetText(
        StringTable::Format("BUTTON_X_FREE_RINGS"_text, LanguageUtils::FormatNumber(m_ringsAwarded)));
}

bool FreeRingsButtonView::ButtonEnabled() const { return m_content && m_content->ButtonActive(); }
bool FreeRingsButtonView::CanBePressed() const { return ButtonEnabled() && RewardedVideoAd::CanWatchAd(); }
