#include "menus/promotions/Dialog_OneOffPromo.h"
#include "common/localisation/LanguageUtils.h"
#include "core/collections/ReadOnlyListExtensions.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(Dialog_OneOffPromo);

void Dialog_OneOffPromo::BeforeShow(const std::any& parameters) {
    const auto* stage = std::any_cast<OneOffPromo::Offer>(&parameters);
    if (!stage || !ShowStage(*stage)) return Close();
    m_parameters = *stage;
}

bool Dialog_OneOffPromo::ShowStage(const OneOffPromo::Offer& stage) {
    for (const auto* pictures : {&m_stageRectTransforms, &m_fallbackRectTransforms})
        for (const Ref<Object> picture : *pictures)
            if (picture) picture->SetActive(false);

    const auto picture = ReadOnlyListExtensions::TryGetIndex(
                             stage.IsFallback ? m_fallbackRectTransforms : m_stageRectTransforms, stage.StageIndex)
                             .value_or(nullptr);
    const auto amount = ReadOnlyListExtensions::TryGetIndex(
                            stage.IsFallback ? m_fallbackAmountTexts : m_stageAmountTexts, stage.StageIndex)
                            .value_or(nullptr);
    if (!picture || (!amount && stage.Amount >= MinValidAmount)) return false;
    picture->SetActive(true);
    if (amount) amount->SetText(LanguageUtils::FormatNumber(stage.Amount));
    return true;
}

bool Dialog_OneOffPromo::OnBackButton() {
    Action_Claim();
    return DialogRoot::OnBackButton();
}

void Dialog_OneOffPromo::Action_Claim() {
    if (const auto stage = std::exchange(m_parameters, {}); stage && stage->OnClaim) stage->OnClaim();
}
