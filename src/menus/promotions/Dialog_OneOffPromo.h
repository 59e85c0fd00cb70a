#pragma once
#include "progress/promotions/OneOffPromo.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Gives the player a promotional gift, even if the dialog is closed with the back key. If the gift has several stages,
// the dialog opens once for each stage.
class Dialog_OneOffPromo : public DialogRoot {
public:
    static constexpr int MinValidAmount = 2; // for a gift of this many items or more, the dialog must show the number

    bool OnBackButton() override;
    void Action_Claim();

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override { m_parameters.reset(); }

private:
    bool ShowStage(const OneOffPromo::Offer& stage);

    // One picture for each stage of the gift. The fallback pictures are shown if the player already owns the character
    // in the gift.
    std::vector<Ref<Object>> m_stageRectTransforms, m_fallbackRectTransforms;
    std::vector<Ref<Text>> m_stageAmountTexts, m_fallbackAmountTexts;

    std::optional<OneOffPromo::Offer> m_parameters;

    DESCRIBE(Dialog_OneOffPromo, DialogRoot, m_stageRectTransforms, m_fallbackRectTransforms, m_stageAmountTexts,
             m_fallbackAmountTexts, Action_Claim)
};
