#include "menus/zones/SelectedZoneView.h"

#include "menus/zones/ZoneCarouselOverlay.h"

REGISTER_TYPE(SelectedZoneView);

void SelectedZoneView::OnLateUpdate() {
    const auto zone = std::size_t(ZoneCarouselOverlay::GetSelectedZone());
    const std::size_t shown = zone < m_views.size() ? zone : 0;
    for (std::size_t i = 0; i < m_views.size(); ++i) m_views[i]->SetActive(i == shown);
}
