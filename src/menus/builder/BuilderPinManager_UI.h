#pragma once
#include "progress/rewards/RewardParticleSystem.h"

class ActiveProperties;
class BuilderPin;
class BuilderPin_UI;
namespace engine {
class SoundClip;
}

// The layer of the builder's page that holds a view for each pin on offer. It keeps the views above their pins, hides
// them around a selection, and brings them back, with "OnBuilderPinsShow", when hearts and camera have come to rest. It
// also leads a new player through his first build.
class BuilderPinManager_UI : public Component {
public:
    void Show();
    void ClearPins();
    void ContractSelectedPin();

    std::span<const Ref<BuilderPin_UI>> Views() const { return m_instantiatedPins; }

protected:
    void OnLateUpdate() override;
    void OnDisable() override { Close(); }

private:
    void Close(); // it hears nothing until it is shown again

    // The views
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

    // Waiting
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
    void Event_OnGameDataLoaded(const ActiveProperties&) { Event_OnBuilderSceneLoadFinish(); } // it offers other pins

    // Authored
    Ref<BuilderPin_UI> m_pinTemplate;
    Ref<SoundClip> m_pinPopAudio;

    std::vector<Ref<BuilderPin_UI>> m_instantiatedPins;
    Ref<BuilderPin> m_selectedPin;
    bool m_pinsHidden = false;         // from a selection until "OnBuilderPinsShow"
    bool m_animatingParticles = false; // from a build until its last heart has landed
    bool m_forcePinUpdate = false;
    Ref<Running> m_waitingForParticles, m_animatingReadyPins;

    DESCRIBE(BuilderPinManager_UI, Component, m_pinTemplate, m_pinPopAudio)
};
