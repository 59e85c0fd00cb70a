/*
 * Finds the banner placeholder among the overlays and resizes, shows or hides it. Without an
 * overlay system or a placeholder, nothing happens.
 */
#include "services/adverts/sdk/BannerStrip.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Screen.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Rectangle.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(BannerStrip);

void BannerStrip::SetPixelSize(Vector2 pixels) {
    const Ref<OverlaySystem> overlays = ProcessManager::GetSystemSafe<OverlaySystem>();
    const Ref<BannerStrip> banner = overlays ? overlays->FindOverlayRoot(OverlayID).As<BannerStrip>() : nullptr;
    if (!banner) return;
    if (pixels == Vector2(0)) return banner->Hide();
    const float pixelsPerUnit = CanvasScaler::PixelsPerUnit(banner->GetObject(), Screen::Size());
    // Limits the size to the screen, then converts pixels to canvas units: 640 pixels at 2 pixels
    // per unit become 320 units.
    Rectangle::Of(*banner->m_strip).SetSizeDelta(glm::min(pixels, Screen::Size()) / pixelsPerUnit);
    // Don't call OverlaySystem::ShowOverlay here: the banner would then count as an open overlay.
    banner->Show();
}
