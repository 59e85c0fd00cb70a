#include "menus/rewards/MenuStarRingRewardDisplay.h"
#include "progress/rewards/StarRingsRewards.h"

REGISTER_TYPE(MenuStarRingRewardDisplay);

void MenuStarRingRewardDisplay::OnEnable() {
    if (std::exchange(m_firstTime, false)) StarRingsRewards::Reward(StarRingsRewards::Reason::Returning);
}
