#include "menus/zones/SelectedZoneView.h"

#include "progress/zones/SelectedZone.h"

REGISTER_TYPE(SelectedZoneView);

void SelectedZoneView::OnLateUpdate() {
    const auto zone = std::size_t(SelectedZone::ID());
    const std::size_t shown = zone < m_views.size() ? zone : 0;
    for (std::size_t i = 0; i < m_views.size(); ++i) m_views[i]->SetActive(i == shown);
}
