#pragma once
#include "engine/ui/Rectangle.h"
#include "progress/rewards/RewardParticleSystem.h"

class ActiveProperties;
class BuilderPin;
class BuilderPin_UI;
namespace engine {
class SoundClip;
}

// On the builder page, shows a marker (BuilderPin_UI) above each place where the player can build something. Hides the
// other markers while one is selected.
class BuilderPinManager_UI : public Component, public RectangleWatcher {
public:
    void Show();
    void ClearPins();
    void ContractSelectedPin();

    std::span<const Ref<BuilderPin_UI>> Views() const { return m_instantiatedPins; }

protected:
    void OnLateUpdate() override;
    void OnDisable() override { Close(); }
    void OnResized() override { m_forcePinUpdate = true; }

private:
    void Close(); // unsubscribes from all events until the next Show()

    void HandlePinCreation();
    Routine CreatePinsWhenReady();
    Routine CreatePinWhenReady(Ref<BuilderPin> pin);
    Ref<BuilderPin_UI> FindView(Ref<BuilderPin> pin) const;
    void Place(BuilderPin_UI& view) const;
    void DestroyPin(Ref<BuilderPin> pin);
    Routine ShowAllPinsWhenReady();
    void HideAllPins();
    void PlayPop() const;
    void TriggerAnimateReadyPins();
    Routine AnimateReadyPins();

    // Waits until no heart particles fly and the camera stands still.
    Routine WaitUntilCalm() const;
    void StartParticleCallback(RewardParticleType type, float duration);
    Routine WaitForParticles(float duration);
    Routine ExpandPinAfterCameraTransition();
    Routine WaitForBuildSequenceToComplete();
    Routine HighlightBackButtonWhenNecessary();

    void Event_BuilderPinActivated(Ref<BuilderPin> pin) { StartRoutine(CreatePinWhenReady(pin)); }
    void Event_BuilderPinCompleted(Ref<BuilderPin> pin);
    void Event_OnBuilderPinSelected(Ref<BuilderPin> pin);
    void Event_OnBuilderPinExpanded(Ref<BuilderPin>) { m_forcePinUpdate = true; }
    void Event_OnBuilderPinDeselected(Ref<BuilderPin> pin);
    void Event_BuilderWelcomeDialogDismissed();
    void Event_OnBuilderSceneLoadFinish();
    // Recreates the views of all building pins: in the loaded save, the player may have built other things.
    void Event_OnGameDataLoaded(const ActiveProperties&) { Event_OnBuilderSceneLoadFinish(); }

    Ref<BuilderPin_UI> m_pinTemplate;
    Ref<SoundClip> m_pinPopAudio;

    std::vector<Ref<BuilderPin_UI>> m_instantiatedPins;
    Ref<BuilderPin> m_selectedPin;
    bool m_pinsHidden = false; // true from the selection of a pin until "OnBuilderPinsShow"
    // true after the player has built something, until the heart particles have landed
    bool m_animatingParticles = false;
    bool m_forcePinUpdate = false;
    Ref<Running> m_waitingForParticles, m_animatingReadyPins;

    DESCRIBE(BuilderPinManager_UI, Component, m_pinTemplate, m_pinPopAudio)
};
