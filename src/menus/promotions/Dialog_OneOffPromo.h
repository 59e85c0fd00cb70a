#pragma once
#include "progress/promotions/OneOffPromo.h"
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Text;
}

// Hands over one stage of a gift. Backing out claims it too.
class Dialog_OneOffPromo : public DialogRoot {
public:
    static constexpr int MinValidAmount = 2; // from here on a picture needs its number

    bool OnBackButton() override;
    void Action_Claim();

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterHide() override { m_parameters.reset(); }

private:
    bool ShowStage(const OneOffPromo::Offer& stage);

    // Authored, by stage
    std::vector<Ref<Object>> m_stageRectTransforms, m_fallbackRectTransforms;
    std::vector<Ref<Text>> m_stageAmountTexts, m_fallbackAmountTexts;

    std::optional<OneOffPromo::Offer> m_parameters;

    DESCRIBE(Dialog_OneOffPromo, DialogRoot, m_stageRectTransforms, m_fallbackRectTransforms, m_stageAmountTexts,
             m_fallbackAmountTexts, Action_Claim)
};
