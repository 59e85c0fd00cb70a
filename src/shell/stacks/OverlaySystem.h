#pragma once
#include "core/systems/ISystem.h"
#include <any>

class OverlayRoot;

// Knows the overlays by their identifiers, and which of them it has opened; one that is shown or hidden directly is not
// noticed. Unknown identifiers and repeated requests are ignored. A system of the application.
class OverlaySystem : public PlainSystem {
public:
    OverlaySystem();
    static OverlaySystem& Instance();

    // Of two with one identifier the first stays.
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
