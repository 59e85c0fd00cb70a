#pragma once
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "shell/stacks/DialogRoot.h"

class WheelPrizeView;

// Lists the prizes on the wheel of fortune, each with its chance in the next spin.
class QZWheelProbabilityDialogs : public DialogRoot {
protected:
    void AfterShow(const std::any&) override;

private:
    std::array<Ref<WheelPrizeView>, WheelOfFortuneRewards::NumberOfWheelSegments> m_rows; // indexed by segment

    DESCRIBE(QZWheelProbabilityDialogs, DialogRoot, m_rows)
};
