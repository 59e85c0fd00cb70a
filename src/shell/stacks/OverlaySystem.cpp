#include "shell/stacks/OverlaySystem.h"
#include "core/systems/ProcessManager.h"
#include "shell/stacks/OverlayRoot.h"

namespace {

auto Named(std::string_view identifier) {
    return [identifier](Ref<OverlayRoot> root) { return root && root->Identifier() == identifier; };
}

}

OverlaySystem::OverlaySystem() {
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&OverlaySystem::Shutdown>(this));
}

OverlaySystem& OverlaySystem::Instance() { return *ProcessManager::GetSystem<OverlaySystem>(); }

void OverlaySystem::Shutdown() {
    for (const Ref<OverlayRoot> root : std::vector(m_openPages)) HideOverlay(root);
}

void OverlaySystem::RegisterOverlayRoot(OverlayRoot& root) {
    if (m_overlayRoots.emplace(root.Identifier(), root).second) m_overlayPageIDs.push_back(root.Identifier());
}

Ref<OverlayRoot> OverlaySystem::FindOverlayRoot(std::string_view identifier) const {
    const auto found = m_overlayRoots.find(identifier);
    return found == m_overlayRoots.end() ? nullptr : found->second;
}

void OverlaySystem::ShowOverlay(std::string_view identifier, const std::any& parameters) {
    ShowOverlay(FindOverlayRoot(identifier), parameters);
}

void OverlaySystem::ShowOverlay(Ref<OverlayRoot> root, const std::any& parameters) {
    if (!root || IsOpen(root)) return;
    m_openPages.push_back(root);
    root->Show(parameters);
}

void OverlaySystem::HideOverlay(std::string_view identifier) { HideOverlay(FindOverlayRoot(identifier)); }

void OverlaySystem::HideOverlay(Ref<OverlayRoot> root) {
    if (!IsOpen(root)) return;
    root->Hide();
    std::erase_if(m_openPages, Named(root->Identifier()));
}

bool OverlaySystem::IsOpen(std::string_view identifier) const { return IsOpen(FindOverlayRoot(identifier)); }

bool OverlaySystem::IsOpen(Ref<OverlayRoot> root) const {
    return root && std::ranges::any_of(m_openPages, Named(root->Identifier()));
}
