#pragma once
#include "core/systems/ISystem.h"
#include <any>

class OverlayRoot;

// Shows and hides overlays, and knows which are open. An overlay that is shown by calling OverlayRoot::Show directly
// doesn't count as open.
class OverlaySystem : public PlainSystem {
public:
    OverlaySystem();
    static OverlaySystem& Instance();

    // If two overlays have the same identifier, the first is kept.
    void RegisterOverlayRoot(OverlayRoot& root);
    Ref<OverlayRoot> FindOverlayRoot(std::string_view identifier) const;
    const std::vector<std::string>& OverlayPageIDs() const { return m_overlayPageIDs; }

    void ShowOverlay(std::string_view identifier, const std::any& parameters = {});
    void ShowOverlay(Ref<OverlayRoot> root, const std::any& parameters = {});
    void HideOverlay(std::string_view identifier);
    void HideOverlay(Ref<OverlayRoot> root);

    bool IsOpen(std::string_view identifier) const;
    bool IsOpen(Ref<OverlayRoot> root) const;
    bool IsOverlayOpened() const { return !m_openPages.empty(); }
    const std::vector<Ref<OverlayRoot>>& GetOpenOverlays() const { return m_openPages; }

private:
    void Shutdown();

    std::map<std::string, Ref<OverlayRoot>, std::less<>> m_overlayRoots;
    std::vector<std::string> m_overlayPageIDs; // in the order of registration
    std::vector<Ref<OverlayRoot>> m_openPages;
};
