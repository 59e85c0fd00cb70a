/*
 * Declares the overlay that plays toasts in sequence and the data that it gets when it is shown.
 * The data holds a list and a flight target for each kind of news; an empty list produces no
 * toast.
 */
#pragma once

#include "common/messages/AnimalFriendType.h"
#include "menus/toasts/Toast.h"
#include "progress/characters/cards/CharacterCardUILibrary.h"
#include "shell/stacks/OverlayRoot.h"
#include <array>
#include <deque>

class Mission;

struct ToastOverlayParameters {
    std::vector<Ref<Mission>> Missions;
    Ref<Rectangle> MissionParticleTargetRect;
    std::vector<AnimalFriendType> Animals;
    Ref<Rectangle> AnimalParticleTargetRect;
    std::vector<CharacterCardUILibrary::CardCollection> CardsCollected;
    Ref<Rectangle> CardParticleTargetRect;
};

// Shows toasts one at a time: first the cards, then each mission, then the animals. Raises "ToastsFinished" when it is
// hidden.
class ToastOverlay : public OverlayRoot {
public:
    static constexpr std::string_view OverlayID = "ToastOverlay";
    static constexpr int FramesBeforeFirstToast = 5;

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    // The views must be set in the order of ToastType: Mission is 0, Animal 1 and Card 2. Count
    // has no view.
    Ref<ToastUI> View(ToastType type) const { return m_uiToasts[int(type)]; }
    void QueueToasts(const ToastOverlayParameters& news);
    // Also waits while a dialog is open, even if framesToWait is 0.
    Routine ShowNext(int framesToWait);
    void PerformToast();
    void HandleToastEnded();

    std::array<Ref<ToastUI>, 3> m_uiToasts; // indexed by ToastType
    float m_toastRotation = 5;

    std::deque<Toast> m_pendingToasts;

    DESCRIBE(ToastOverlay, OverlayRoot, m_uiToasts, m_toastRotation)
};
