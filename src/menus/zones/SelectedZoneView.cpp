#include "menus/zones/SelectedZoneView.h"
#include "progress/zones/SelectedZone.h"
#include "shell/loading/ZoneTransitionOverlay.h"

REGISTER_TYPE(SelectedZoneView);
DOWNLOADABLE(SelectedZoneView);

// Shows the object for the selected zone. Waits while the transition curtain is closing, so that the player doesn't see
// the change.
void SelectedZoneView::OnLateUpdate() {
    if (!ZoneTransitionOverlay::IsTransitioning() || ZoneTransitionOverlay::IsOpening()) ShowZone();
}

void SelectedZoneView::ShowZone() {
    const auto zone = std::size_t(SelectedZone::ID());
    const std::size_t shown = zone < m_views.size() ? zone : 0;
    for (std::size_t i = 0; i < m_views.size(); ++i) m_views[i]->SetActive(i == shown);
}
