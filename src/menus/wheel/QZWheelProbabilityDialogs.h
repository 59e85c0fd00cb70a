#pragma once
#include "progress/wheel/WheelOfFortuneRewards.h"
#include "shell/stacks/DialogRoot.h"

class WheelPrizeView;

// Lists the prizes on the wheel of fortune, each with its chance in the next spin.
class QZWheelProbabilityDialogs : public DialogRoot {
protected:
    void AfterShow(const std::any&) override;

private:
    // Set in the content files, indexed by segment
    std::array<Ref<WheelPrizeView>, WheelOfFortuneRewards::NumberOfWheelSegments> m_rows;

    DESCRIBE(QZWheelProbabilityDialogs, DialogRoot, m_rows)
};
