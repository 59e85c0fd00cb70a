/*
 * Shows one stage of a promotion as a picture with an amount, and runs the claim callback when the
 * player claims or goes back. BeforeShow stores the parameters only after ShowStage succeeds;
 * otherwise the dialog closes and the new callback is not kept.
 */
#include "online/liveevents/promotions/Dialog_OneOffPromo.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/ui/Text.h"

REGISTER_TYPE(Dialog_OneOffPromo);

namespace {

// With two entries, indexes 0 and 1 give an item, while -1 and 2 give null. The signed size keeps
// the comparison with an int index sound.
template <class T> Ref<T> ItemOrNone(const std::vector<Ref<T>>& list, int index) {
    return index >= 0 && index < std::ssize(list) ? list[index] : nullptr;
}

}

void Dialog_OneOffPromo::BeforeShow(const std::any& parameters) {
    const auto* stage = std::any_cast<Dialog_OneOffPromoParameters>(&parameters);
    if (!stage || !ShowStage(*stage)) return Close();
    m_parameters = *stage;
}

bool Dialog_OneOffPromo::ShowStage(const Dialog_OneOffPromoParameters& stage) {
    // Both sets are hidden first, so a picture from an earlier stage or the other set cannot stay
    // visible beside the new one.
    for (const auto* pictures : {&m_stageRectTransforms, &m_fallbackRectTransforms})
        for (const Ref<Object> picture : *pictures)
            if (picture) picture->SetActive(false);

    const auto picture =
        ItemOrNone(stage.IsFallback ? m_fallbackRectTransforms : m_stageRectTransforms, stage.StageIndex);
    const auto amount = ItemOrNone(stage.IsFallback ? m_fallbackAmountTexts : m_stageAmountTexts, stage.StageIndex);
    // A missing amount text is accepted only if the amount is below MinValidAmount.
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
    // The parameters are emptied before the callback runs, so a claim followed by the back button
    // calls it once.
    if (const auto stage = std::exchange(m_parameters, {}); stage && stage->OnClaim) stage->OnClaim();
}
