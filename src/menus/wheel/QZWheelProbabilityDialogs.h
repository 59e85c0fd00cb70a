#pragma once
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "shell/stacks/DialogRoot.h"

class WheelPrizeView;

// Lists what lies on the wheel of fortune, each prize with the chance that the next spin wins it.
class QZWheelProbabilityDialogs : public DialogRoot {
protected:
    void AfterShow(const std::any&) override;

private:
    std::array<Ref<WheelPrizeView>, WheelOfFortuneRewards::NumberOfWheelSegments> m_rows; // by segment

    DESCRIBE(QZWheelProbabilityDialogs, DialogRoot, m_rows)
};
