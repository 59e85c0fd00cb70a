#include "menus/wheel/QZWheelProbabilityDialogs.h"
#include "menus/wheel/WheelPrizeView.h"

REGISTER_TYPE(QZWheelProbabilityDialogs);

void QZWheelProbabilityDialogs::AfterShow(const std::any&) {
    const WheelOfFortuneRewards& wheel = *WheelOfFortuneRewards::Instance();
    const auto odds = wheel.GetOdds();
    for (std::size_t segment = 0; segment < m_rows.size(); ++segment) {
        const WheelPrize& prize = wheel.GetSegments()[segment];
        if (!prize.entry) return Close(); // the wheel has no prizes yet
        m_rows[segment]->Show(prize);
        m_rows[segment]->SetCaption(fmt::format("{:.1f}%", odds[segment] * 100));
    }
}
