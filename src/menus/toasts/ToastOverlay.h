#pragma once

#include <array>
#include <deque>

#include "common/messages/Enumerations.h"
#include "menus/toasts/Toast.h"
#include "progress/characters/cards/CharacterCardUILibrary.h"
#include "shell/stacks/OverlayRoot.h"

class Mission;

struct ToastOverlayParameters {
    std::vector<Ref<Mission>> Missions;
    Ref<Rectangle> MissionParticleTargetRect;
    std::vector<AnimalFriendType> Animals;
    Ref<Rectangle> AnimalParticleTargetRect;
    std::vector<CharacterCardUILibrary::CardCollection> CardsCollected;
    Ref<Rectangle> CardParticleTargetRect;
};

// Plays what its ToastOverlayParameters hold, one toast at a time and never under a dialog: the cards, each mission,
// the animals. Then it closes. However it hides, it raises "ToastsFinished".
class ToastOverlay : public OverlayRoot {
public:
    static constexpr std::string_view OverlayID = "ToastOverlay";
    static constexpr int FramesBeforeFirstToast = 5;

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    Ref<ToastUI> View(ToastType type) const { return m_uiToasts[int(type)]; }
    void QueueToasts(const ToastOverlayParameters& news);
    Routine ShowNext(int framesToWait);
    void PerformToast();
    void HandleToastEnded();

    // Authored
    std::array<Ref<ToastUI>, 3> m_uiToasts; // by type
    float m_toastRotation = 5;

    std::deque<Toast> m_pendingToasts;

    DESCRIBE(ToastOverlay, OverlayRoot, m_uiToasts, m_toastRotation)
};
