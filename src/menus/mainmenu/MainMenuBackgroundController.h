#pragma once

#include <vector>

#include "menus/characters/ActiveCharacterView.h"
#include "menus/liveevents/effects/EventEffectMainMenuBackground.h"
#include "progress/liveevents/Event.h"
#include "shell/stacks/KanvuRoot.h"
#include "shell/stacks/MenuEnums.h"

// Keeps the picture behind the menus: the default one, or that of a live event. It is hidden during runs, the builder
// and loading screens. Nobody shows this screen, so its canvas is authored enabled. Lives in the interface scene.
class MainMenuBackgroundController : public KanvuRoot {
public:
    const std::vector<CharacterImageOffset>& CharacterOffsets() const { return m_characterOffsets; }

protected:
    void OnCreate() override;
    void AddBackButtonListener() override {}
    void RemoveBackButtonListener() override {}

private:
    using Effect = EventEffectMainMenuBackground;

    void ShowBackground();
    void HideBackground() { SetVisible(false); }
    void SetVisible(bool visible);
    void Refresh(bool force);
    Routine Swap();
    void Rebuild();

    void Event_OnLoadingScreenTransitionedOut();
    void Event_OnTransitionFinished();
    void Event_MainMenuActive();
    void Event_MenuLeavingPage(MenuEnums page);
    void Event_EventAction(const Event&, Event::EventActions) { Refresh(false); }
    void Event_EventEffectAction(Ref<EventEffect> effect, EventEffect::EffectActions action);

    // Authored
    Ref<Object> m_outOfBoundsBackground, m_defaultBackground, m_prefabParentTransform;
    std::vector<CharacterImageOffset> m_characterOffsets;

    Ref<Object> m_instantiatedPrefab;
    Ref<ActiveCharacterView> m_activeCharacterView;
    EventBundleHold m_eventBundle; // of the background that shows, whose event may be gone before it
    Ref<Effect> m_mainMenuBackgroundEffect;
    bool m_showsEffect = false; // also when that has gone
    bool m_currentVisibleState = true;
    bool m_swapPostponed = false; // it came while a run was prepared

    DESCRIBE(MainMenuBackgroundController, KanvuRoot, m_outOfBoundsBackground, m_defaultBackground,
             m_prefabParentTransform, m_characterOffsets)
};
