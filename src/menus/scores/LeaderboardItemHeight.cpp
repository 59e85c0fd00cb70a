#include "menus/scores/LeaderboardItemHeight.h"
#include "engine/ui/layout/LayoutElement.h"

REGISTER_TYPE(LeaderboardItemHeightController);
REGISTER_TYPE(LeaderboardItemHeight);

void LeaderboardItemHeight::OnEnable() {
    if (!m_layoutElement) m_layoutElement = GetObject().Find<LayoutElement>();
    const Ref<LeaderboardItemHeightController> list = GetObject().FindAbove<LeaderboardItemHeightController>();
    if (m_layoutElement && list && list->ItemHeight())
        m_layoutElement->SetPreferredSize(Axis::Vertical, *list->ItemHeight());
}
